/*
 * Takes the calibration of gimbal and chassis from its start button to the prompt with the result.
 * Begin starts a run, and Finish waits for the prompt, confirms it and checks that the pages are
 * closed and the robot is let go. With the hands on, the virtual robot is turned by itself; with
 * them off, a test lays it on its sides or pushes the statuses. The last test starts the system
 * behind the page on its own.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.World.StageSide;

namespace App.Tests.Maintenance;

public class CalibrationTests : CareTest
{
    const string Page = "ViewGimbalChassisCalibrate";
    const string Success = "calibrate_popup_result_suc_desc", Failure = "calibrate_popup_result_faild_desc";

    void Begin()
    {
        OpenTool("Calibrate");
        Headless.Choose("Start/StartButton");
    }

    /// <summary>Waits for the prompt and confirms it; returns how the page has shown the robot meanwhile.</summary>
    List<StageSide> Finish(string prompt)
    {
        // Fetched before the wait, since confirming the prompt closes the page that holds the
        // stage.
        var stage = Headless.Find($"{Page}/Stage").Get<RobotStage>()!;
        List<StageSide> sides = [stage.Down];
        // At most 60 half seconds, so 30 seconds. If no prompt has come by then, the comparison of
        // its text below fails.
        for (int i = 0; i < 60 && !IsViewOpen(ModuleType.MT_InfoShow); i++)
        {
            Headless.Seconds(0.5f);
            // Notes changes only: a side that lasts for several polls is listed once, while Wheels
            // can stand at both the start and the end.
            if (stage.Down != sides[^1]) sides.Add(stage.Down);
        }
        Headless.Seconds(0.5f);
        Assert.Equal(TextOf(prompt), Prompt);
        Headless.Choose(Confirm);
        Assert.False(IsViewOpen(ModuleType.MT_GimbalChassisCalibrate) || IsViewOpen(ModuleType.MT_InfoShow) || Hands.HoldRobot);
        return sides;
    }

    [Theory]
    [InlineData(Mishap.Chassis)]
    [InlineData(Mishap.Gimbal)]
    public void A_failure_is_told_and_the_next_try_goes_round_all_sides(Mishap mishap)
    {
        // Ordered before the start and spent by the first try; the second try succeeds without
        // anything being taken back.
        Robot.Get<MishapsModule>().Order(mishap);
        Begin();
        Finish(Failure);
        Begin();
        Assert.Equal([Wheels, Nose, Left, Tail, Right, Wheels], Finish(Success));
        Assert.DoesNotContain(Log, line => line.Contains("03008001", StringComparison.Ordinal));
    }

    [Fact]
    public void A_lost_link_ends_it_and_it_can_be_done_later()
    {
        OpenTool("Calibrate");
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal(TextOf("calibrate_popup_disconnect_desc"), Prompt);
        Robot.Restore();
        Headless.Seconds(1);
        Headless.Choose("Start/StartButton");   // nothing had begun, so nothing has ended
        Headless.Seconds(7);
        // The nose points almost straight down, which proves that the calibration is under way
        // when the link is dropped for the second time.
        Assert.True(Robot.Body.Node.Forward.Y < -0.9f);
        Robot.Drop();
        Finish("calibrate_popup_disconnect_desc");
        Robot.Restore();
        Headless.Seconds(2);
        Begin();
        Finish(Success);
    }

    [Fact]
    public void With_hands_off_the_sides_may_come_in_any_order()
    {
        Hands.AreOn = false;
        Begin();
        Headless.Seconds(10);
        Assert.Equal(TextOf("calibrate_waitting_front_title"), Headless.Text("Waitting/InfoTexts/TitleText"));
        // Each row is the side laid down and the side asked for next. After LEFT the page asks for
        // the back although the front is still missing, and it stays there until BACK comes. With
        // all four done it turns to the gimbal.
        foreach (var (side, next) in ((IMUCalibrationCurrSide, string)[])[(IMUCalibrationCurrSide.LEFT, "back"),
            (IMUCalibrationCurrSide.FRONT, "back"), (IMUCalibrationCurrSide.RIGHT, "back"), (IMUCalibrationCurrSide.BACK, "gimbal")])
        {
            Hands.Lay(side);
            Headless.Seconds(3);
            Assert.Equal(TextOf($"calibrate_waitting_{next}_title"), Headless.Text("Waitting/InfoTexts/TitleText"));
        }
        Hands.Lay(IMUCalibrationCurrSide.HORIZONTAL);
        Finish(Success);
    }

    [Fact]
    public void Only_a_result_after_the_gimbals_start_counts_and_none_is_a_failure_after_100_seconds()
    {
        Hands.AreOn = false;
        Begin();
        Push(ZylVyrmekMainControllerIMUCalibrationState, """{"status":81}""");
        // This result comes before the gimbal has started and must be ignored; otherwise a prompt
        // would be up during the 98 seconds below.
        Push(ZylGimbalCalibrationStatus, """{"status":0}""");
        Headless.Seconds(2.5f);
        // Paused, the robot cannot send a result of its own, so the time limit alone decides. It
        // runs from the status 1 pushed next: nothing at 98 seconds, failure at 100.
        Robot.Paused = true;
        Push(ZylGimbalCalibrationStatus, """{"status":1}""");
        Headless.Seconds(98);
        Assert.False(IsViewOpen(ModuleType.MT_InfoShow));
        Robot.Paused = false;
        Headless.Seconds(2);
        Assert.Equal(TextOf(Failure), Prompt);
    }

    [Fact]
    public void Flags_of_no_known_side_are_a_failure()
    {
        Begin();
        Push(ZylVyrmekMainControllerIMUCalibrationFinishFlag, "64");
        Finish(Failure);
    }

    [Fact]
    public void The_calibration_system_records_the_connection()
    {
        SystemManager.StartSystem<SystemGimbalAndChassisCalibrate>();
        var system = SystemManager.FindSystem<SystemGimbalAndChassisCalibrate>()!;
        Headless.Run();
        Assert.True(system.IsConnect);
        Robot.Drop();
        Headless.Seconds(1);
        Assert.False(system.IsConnect);
    }
}
