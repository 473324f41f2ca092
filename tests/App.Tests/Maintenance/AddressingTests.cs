/*
 * Drives the pages that assign addresses to the robot's motors and armour plates, against a
 * virtual robot and in simulated time. The helpers lead into a page, and the tests then read its
 * step and marks and compare them with what the robot does. While Hands.AreOn holds, the manual
 * part happens by itself as time passes; tests that switch it off push statuses or tap plates
 * themselves. One test asks the same of the calibration page, whose question about stopping must
 * also go with it.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Maintenance;

public class AddressingTests : CareTest
{
    Vector4 WheelSpeeds => Robot.Get<MotorAddressModule>().WheelSpeeds;

    /// <summary>
    /// Needs the page to be open, because the found view is used without a check. Steps 1 to 4
    /// belong to the wheels, and 5 follows when the percentage reaches 100.
    /// </summary>
    static int MotorStep => UIViewRoot.Find<ViewMotorAddress>()!.AddressStep;

    /// <summary>One sign for each plate: its check mark, its cross, or neither.</summary>
    string Plates => string.Concat(Enumerable.Range(1, 4).Select(plate =>
        Shows($"ArmorPlate0{plate}/Finish") ? '+' : Shows($"ArmorPlate0{plate}/Error") ? 'x' : '.'));

    /// <summary>
    /// Leaves the page at step 1. The waits are part of the timing: the first test expects wheel 1
    /// still to be in progress when this returns.
    /// </summary>
    void ToAddressing()
    {
        OpenTool("Motors");
        Headless.Seconds(3);
        Headless.Click("Step0/OkButton");
        Headless.Seconds(4.5f);
    }

    /// <summary>
    /// Presses without letting go, so that the caller can look at the wheel while the button is
    /// down. Each call has to be followed by Headless.Release.
    /// </summary>
    void Hold(int wheel, float seconds)
    {
        Headless.Press($"Stage2/RobotImage/Motor{wheel}");
        Headless.Seconds(seconds);
    }

    [Fact]
    public void The_hands_assign_the_motors_each_wheel_is_tried_and_the_robot_drives_afterwards()
    {
        ToAddressing();
        // The hands need about two seconds for a wheel, so the step is read before the wait and
        // the check mark after it.
        for (int wheel = 1; wheel <= 4; wheel++)
        {
            Assert.Equal(wheel, MotorStep);
            Headless.Seconds(2);
            Assert.True(Shows($"Stage1/RobotImage/Motor{wheel}/OkImage"));
        }
        Headless.Seconds(1);

        // Half a second is too short for a trial: letting go stops the wheel and earns no check
        // mark.
        Hold(1, 0.5f);
        Headless.Release();
        Headless.Run(3);
        Assert.Equal(default, WheelSpeeds);
        Assert.False(Shows("Stage2/RobotImage/Motor1/OkImage"));

        // The order inside the vector is not the page's order of wheels: motor 1 drives Y and
        // motor 2 drives X, while 3 and 4 drive Z and W.
        Vector4[] expected = [new(0, 200, 0, 0), new(200, 0, 0, 0), new(0, 0, 200, 0), new(0, 0, 0, 200)];
        for (int wheel = 1; wheel <= 4; wheel++)
        {
            // Read before each trial, the fourth included, so three finished wheels are not enough
            // to go on.
            Assert.False(Headless.Find("Stage2/OkButton").Get<Button>()!.Interactable);
            Hold(wheel, 0.9f);
            Assert.Equal((expected[wheel - 1], true), (WheelSpeeds, Hands.HoldRobot));
            // 0.9 and 0.3 seconds make 1.2: the wheel has stopped by itself although the button is
            // still down.
            Headless.Seconds(0.3f);
            Assert.Equal(default, WheelSpeeds);
            Headless.Release();
        }
        Headless.Choose("Stage2/OkButton", "ViewSetting/Back", "ButtonEnterSinglePlayer");
        Assert.False(GlobeValue.IsMotorAddressing);
        Headless.Seconds(4);
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.7f);
        Assert.True(Robot.Body.Speed.X > 0.3f);
    }

    [Fact]
    public void A_key_runs_a_wheel_for_its_second_and_closing_the_page_stops_it()
    {
        ToAddressing();
        // Four wheels at two seconds each and one second more, as in the test above, bring the
        // page to its trial.
        Headless.Seconds(9);
        // A tap has no length, yet the wheel still turns half a second later; closing the page
        // must therefore stop it and let go of the robot.
        Headless.Tap(Key.Return);
        Headless.Seconds(0.5f);
        Assert.NotEqual(default, WheelSpeeds);
        Headless.InFrame(static () => CommonEvents.CloseView(ModuleType.MT_MotorAddress));
        Headless.Run(3);
        Assert.Equal((default, false), (WheelSpeeds, Hands.HoldRobot));

        ToAddressing();   // hears nothing of the last run
        Assert.Equal(1, MotorStep);
    }

    [Fact]
    public void The_page_follows_the_robots_status_and_closes_when_the_link_is_lost()
    {
        // With the hands on, the virtual robot would move the step as well, and the pushed values
        // would prove nothing.
        Hands.AreOn = false;
        ToAddressing();
        // The step is the whole part of percent / 25, plus 1: 24 gives 1, 25 gives 2, 99 gives 4
        // and 100 gives 5. The chassis mode is set when the state is 0 or the percentage is 100,
        // so the row (0, 50) ends at step 3.
        foreach (var (state, percent, step, ends) in ((int, int, int, bool)[])
            [(1, 24, 1, false), (1, 25, 2, false), (1, 99, 4, false), (0, 50, 3, true), (1, 100, 5, true)])
        {
            // Empties the record first, so that Told answers for this row's push alone.
            Forget();
            Push(ZylVyrmekMainControllerEscEncodingStatus, $$"""{"state":{{state}},"percent":{{percent}}}""");
            Assert.Equal((step, ends), (MotorStep, Told(nameof(ZylMainControllerChassisCarControlMode)).Length > 0));
        }
        Robot.Drop();
        Headless.Seconds(1);
        Assert.False(IsViewOpen(ModuleType.MT_MotorAddress));
        Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal(TextOf("motor_address_disconnect_info"), Prompt);   // it says why the page has gone, also when the link is back
        Assert.False(Hands.HoldRobot);
    }

    [Fact]
    public void A_repeated_last_status_keeps_the_trial_and_its_checks_and_assigning_again_clears_them()
    {
        // Five pushes 0.4 seconds apart, two seconds in all, like a robot that goes on reporting
        // the end.
        void RepeatStatus()
        {
            for (int i = 0; i < 5; i++)
            {
                Push(ZylVyrmekMainControllerEscEncodingStatus, """{"state":1,"percent":100}""");
                Headless.Seconds(0.4f);
            }
        }
        Hands.AreOn = false;
        ToAddressing();
        RepeatStatus();
        for (int wheel = 1; wheel <= 4; wheel++)
        {
            Hold(wheel, 1.2f);
            Headless.Release();
        }
        RepeatStatus();
        Headless.Seconds(1);
        Assert.True(Shows("Stage2/RobotImage/Motor1/OkImage"));

        // Going back starts at wheel 1 again. The same last status then leads to the trial once
        // more, but without the check marks of the first round.
        Headless.Choose("Stage2/BackButton");
        Assert.Equal(1, MotorStep);
        RepeatStatus();
        Assert.Equal((true, false), (Shows("Stage2"), Shows("Stage2/RobotImage/Motor1/OkImage")));
    }

    [Fact]
    public void Skipped_plates_get_a_cross_and_a_second_pass_clears_them()
    {
        Hands.AreOn = false;
        OpenTool("Armor");
        Headless.Seconds(4);
        Assert.Equal("....", Plates);
        // Left is hit and the next plate skipped, then Right is hit and the last one skipped,
        // which gives +, x, + and x in the order of the plates.
        foreach (var plate in (HullPlate[])[HullPlate.Left, HullPlate.Right])
        {
            Hands.Tap(plate);
            Headless.Run(2);
            Headless.Choose("Content/OKButton", Confirm);
        }
        Assert.Equal(("+x+x", true, false), (Plates, Shows("Info_Failed"), Shows("Info_Success")));

        Hands.AreOn = true;
        Headless.Choose("RightBar/ResetButton");
        Assert.Equal("....", Plates);
        Headless.Seconds(12);
        Assert.Equal(("++++", false, true), (Plates, Shows("Info_Failed"), Shows("Info_Success")));
    }

    [Fact]
    public void The_question_about_skipping_goes_when_its_plate_is_hit()
    {
        OpenTool("Armor");
        Headless.Choose("ViewArmorAddress/TopBar/Close");
        OpenTool("Armor");
        Headless.Run(5);
        // Raises the question and leaves it unanswered; the hands then hit the first plate, and
        // the question has lost its object.
        Headless.Choose("Content/OKButton");
        Headless.Seconds(3);
        Assert.Equal(("+...", false), (Plates, IsViewOpen(ModuleType.MT_InfoShow)));
    }

    [Fact]
    public void Without_a_robot_the_armour_page_closes_and_can_be_opened_again()
    {
        Robot.Drop();
        Headless.Seconds(1);
        Headless.OpenView(ModuleType.MT_ArmorAddress);
        Headless.Choose(Confirm);
        Assert.False(IsViewOpen(ModuleType.MT_ArmorAddress));
    }

    [Theory]
    [InlineData("Motors", "ViewMotorAddress")]
    [InlineData("Calibrate", "ViewGimbalChassisCalibrate")]
    public void The_question_about_stopping_goes_with_its_page(string tool, string view)
    {
        OpenTool(tool);
        Headless.Choose($"{view}/TopBar/Close");
        Robot.Drop();
        Headless.Seconds(1);
        // One Return answers the prompt about the lost link. Had the question about stopping
        // outlived its page, a prompt would still be open.
        Headless.Tap(Key.Return);
        Headless.Seconds(1);
        Assert.False(IsViewOpen(ModuleType.MT_InfoShow));
    }

    [Fact]
    public void A_status_that_the_library_has_kept_neither_breaks_the_page_nor_begins_it()
    {
        // Pushed before the page exists, so the page meets it as an old value when it opens. It
        // must still ask once for the reset itself and mark no plate.
        Push(ZylArmorResetStatus, "1");
        Forget();
        OpenTool("Armor");
        Headless.Seconds(1);
        Assert.Single(Told(nameof(ZylArmorEnterResetID)));
        Assert.Equal("....", Plates);
    }

    [Fact]
    public void A_lost_link_is_told_and_the_plates_begin_anew_when_it_returns()
    {
        OpenTool("Armor");
        Headless.Seconds(4);
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal(TextOf("popup_armor_info2_desc"), Prompt);
        Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal("....", Plates);
        // The first four seconds before the loss do not count: the round takes its full time
        // again.
        Headless.Seconds(12);
        Assert.Equal("++++", Plates);
    }
}
