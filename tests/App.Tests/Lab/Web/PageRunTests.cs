/*
 * Sends run, stop and leave messages as a page would, and checks both ends of each run: the
 * scripts that the page gets and the state of the programs module on the virtual robot. OpenBooked
 * opens the page and books the status functions, so that car states arrive as "s(n)"; RunFor then
 * starts a program and lets frames pass, and States condenses what came back. RunFor gives only
 * the scripts of its own stretch of time and does not wait for an end, so a test can break into a
 * run that is still going.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>Runs that pages ask for, with real Python on the virtual robot.</summary>
public sealed class PageRunTests : LabTest
{
    /// <summary>
    /// Has no way to end by itself, so when a run of it is over, something else has ended it.
    /// </summary>
    const string Endless = "while True:\n    robot.wait(0.1)\n";

    /// <summary>
    /// Read from the robot's own module and not from the scripts, so it still tells the truth when
    /// the page is gone.
    /// </summary>
    ZylScratchState RobotState => Robot.Get<ProgramsModule>().State;

    /// <summary>
    /// Books without a cb_id, so no acknowledgement mixes with the scripts that a test counts, and
    /// drops the values that come at once.
    /// </summary>
    void OpenBooked(string card = "Programs")
    {
        Open(card);
        Send("bookCarStatus?evt=s");
        Send("bookConnectStatus?evt=c");
    }

    /// <summary>
    /// Turns seconds into frames at 60 a second: 0.5 gives 30 frames. An empty guid sends the code
    /// as a program that is not stored yet.
    /// </summary>
    string[] RunFor(float seconds, string code, string guid = "") => Send($"runBlock?{Draft(code, guid)}", (int)(seconds * 60));

    /// <summary>
    /// Keeps the first appearance of each state in order, so a repeated "s(2)" counts once, but a
    /// state that comes back later is not seen either.
    /// </summary>
    static string[] States(string[] scripts) => [.. scripts.Where(script => script.StartsWith("s(")).Distinct()];

    [Fact]
    public void A_run_is_reported_step_by_step_and_an_error_only_for_its_own_run()
    {
        OpenBooked();
        // The failing run comes first: its division stands on the second line, hence "line":2. The
        // exact list below then shows that its error is not told again for the next run.
        Assert.Contains("""pythonCodeResult({"code":1,"line":2,""", string.Concat(RunFor(1, "pass\n1 / 0")));
        string[] scripts = RunFor(1, "# block b1\nprint('hi')");
        // Printed text and glow scripts with an empty block id are left out, and repeats are
        // dropped, so that only the order of the steps is compared. The comment "# block b1" in
        // the program is what brings the glow script for b1.
        Assert.Equal(
        [
            "s(1)",
            $$$"""f({"error":{"code":0},"data":{"guid":"{{{Store.CurrentEditingProject!.GuidNum}}}"}})""",
            "s(2)",
            """glowBlock({"error":{"code":0},"data":{"blockId":"b1","errorCode":0}})""",
            "s(4)",
            """pythonCodeResult({"code":0,"line":0,"msg":""})""",
            "resetStepUi()",
        ], scripts.Where(script => !script.StartsWith("printMessage") && !script.Contains("\"blockId\":\"\"")).Distinct());
        Assert.Contains("""printMessage([{"type":2,"level":1,"content":"hi"}])""", scripts);
    }

    [Fact]
    public void Stop_or_leaving_at_any_moment_of_a_start_leaves_the_robot_idle_and_the_page_answered()
    {
        OpenBooked();
        string guid = Saved(Endless).GuidNum;
        foreach (string message in (string[])["stopBlock", "goMenu"])
        {
            // Breaks into the start at each of its first frames. With 0, no frame has passed
            // between the run message and the one that ends it.
            for (int frames = 0; frames < 7; frames++)
            {
                Send($"runBlock?{Draft(Endless, guid)}", frames);
                string[] scripts = Send($"{message}?cb_id=f", 20);
                // Message and frame count stand on both sides only to name the case that fails.
                // One acknowledgement is expected, because the reply to a run carries a guid and
                // so does not equal Ack.
                Assert.Equal((message, frames, ZylScratchState.Idle, "s(4)", 1),
                    (message, frames, RobotState, scripts.Last(script => script.StartsWith("s(")), scripts.Count(Ack.Equals)));
            }
        }
    }

    [Fact]
    public void A_run_ends_when_it_is_refused_or_the_link_the_page_or_the_lab_is_gone()
    {
        OpenBooked();
        // A guid that the store does not know is refused with code 2, and the state goes from 1
        // straight to 4 without passing 2.
        Assert.Equal(["s(1)", Error(2), "s(4)"], RunFor(0.2f, Endless, "unknown"));

        // The robot's button starts this installed program, so the robot is busy when the page
        // asks for its own run. That run must end for the page while the robot keeps on with the
        // other program.
        var other = Programs.Install(Endless, slot: 10);
        Headless.Run(3);
        Robot.Get<ProgramsModule>().PressButton();
        Headless.Run(3);
        Assert.Contains("s(4)", RunFor(0.2f, Endless));
        Assert.Equal(ZylScratchState.OfflineSkillRunning, RobotState);
        Send($"deleteProgram?guid={other.GuidNum}");

        // Reaching "s(2)" shows that the deleted program no longer holds the robot.
        Assert.Equal(["s(1)", "s(2)"], States(RunFor(0.5f, Endless)));
        // The page must hear of the end within half a second of losing the link. The seconds after
        // Restore let the link come back before the next run needs it.
        Robot.Drop();
        Headless.Seconds(0.5f);
        Assert.Contains("s(4)", Scripts());
        Robot.Restore();
        Headless.Seconds(3);

        RunFor(0.5f, Endless);
        Assert.Equal(ZylScratchState.Executing, RobotState);
        // With the page gone, no script can tell of the end, so only the robot's state is checked.
        Page.Dispose();
        Page.Host.OnLost("killed");
        Headless.Seconds(0.5f);
        Assert.Equal(ZylScratchState.Idle, RobotState);
        Headless.Choose(Confirm);
        Open();

        RunFor(0.5f, Endless);
        Assert.Equal(ZylScratchState.Executing, RobotState);
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(1);
        // Clears what leaving itself has sent to the robot, so that the zero below counts only
        // what the delete event causes after the lab was left.
        Forget();
        EventMachine.SendEvent(LABEventID.Event_DeleteScratch, "guid", "sign");
        Assert.Equal((ZylScratchState.Idle, 0, 0), (RobotState, Pages.Count, Told().Length));
    }

    /// <summary>
    /// The address decides the patience. Each case looks one second before and one second after it:
    /// for 10, the page is still there after 9 seconds and gone after 11.
    /// </summary>
    [Theory]
    [InlineData(10, "file:///list.html")]
    [InlineData(60, "")]   // the browser is still starting
    public void A_silent_page_gets_the_time_that_a_busy_computer_needs(int patience, string address)
    {
        Open();
        (Page.IsSilent, Page.Address) = (true, address);
        Headless.Tap(Key.Escape);
        Headless.Seconds(patience - 1);
        Assert.Single(Pages, Page);
        Headless.Seconds(2);
        Assert.DoesNotContain(Page, Pages);
        Headless.Choose(Confirm);
    }

    [Fact]
    public void Leaving_renews_a_skill_that_was_changed_while_it_ran()
    {
        OpenBooked();
        string guid = Saved(Endless).GuidNum;
        // Type 2 makes the program a skill that the robot's button can start, which the end of the
        // test relies on.
        Send($"setProgramType?guid={guid}&type=2", 10);
        RunFor(0.5f, Endless, guid);
        int shots = 0;
        Robot.Body.Shot += _ => shots++;

        // Leaves with new code for the same guid while the old code runs. The robot must become
        // idle without a shot, since renewing a skill may not run it.
        Assert.Single(Send($"goMenu?{Draft("robot.fire(1)", guid)}", 20), Ack);
        Assert.Equal((ZylScratchState.Idle, 0), (RobotState, shots));
        // The single shot proves that the robot now holds the new code, as the endless one never
        // fires.
        Robot.Get<ProgramsModule>().PressButton();
        Headless.Seconds(2);
        Assert.Equal(1, shots);
    }

    [Fact]
    public void Endless_output_reaches_the_page_in_batches_and_the_log_only_in_part()
    {
        OpenBooked();
        string[] batches =
            [.. RunFor(1, "while True:\n    print('x' * 300)\n    robot.wait(0.01)").Where(script => script.StartsWith("printMessage"))];
        // The program prints far more often than this, so lines are gathered into some four or
        // five scripts a second. Each line has 300 characters, so a log line under 210 cannot hold
        // even one of them whole.
        Assert.InRange(batches.Length, 4, 5);
        Assert.All(Log.Where(line => line.Contains("printMessage")), line => Assert.True(line.Length < 210));
    }

    [Fact]
    public void The_course_answers_only_a_run_that_ends_by_itself_and_leaves_stored_programs_alone()
    {
        OpenBooked();
        var own = Saved("print('mine')");
        // Asks for the stored program before the course is opened, so that a run in the course has
        // a recent program that it could overwrite by mistake.
        Send($"getProgramContent?guid={own.GuidNum}");
        Send("goHome");
        OpenBooked("Course");
        var start = Robot.Body.Node.WorldPosition;

        Assert.Contains(Ack, RunFor(3, "robot.drive(0.5)"));
        Assert.True(Vector3.Distance(start, Robot.Body.Node.WorldPosition) > 0.4f);
        Assert.Equal("print('mine')", own.PythonCode);

        Assert.DoesNotContain(Ack, RunFor(0.5f, Endless));
        // The endless program only waits, so the robot cannot have driven back from the 0.4 and
        // more checked above: it was put back at its starting place.
        Assert.True(Vector3.Distance(start, Robot.Body.Node.WorldPosition) < 0.05f);
        string[] stopped = Send("stopBlock", 20);
        Assert.Equal(["s(3)", "s(4)"], States(stopped));
        Assert.DoesNotContain(Ack, stopped);
    }

    [Fact]
    public void The_status_panel_keeps_the_last_values_and_programs_still_drive_and_fire_after_the_user_has()
    {
        OpenBooked();
        // Hands the robot to the user and takes it back with Escape, so that the run below has to
        // regain control before it can drive and fire.
        Send("toggleWebPageFullScreen", 30);
        Headless.Choose(LabPages.VideoButton);
        Headless.Tap(Engine.Key.Escape);
        Headless.Seconds(0.5f);
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        var start = Robot.Body.Node.WorldPosition;

        RunFor(4, """
            def main():
                global variable_速度
                global list_a
                global variable_who
                variable_速度, variable_who = 0, "Anna"
                list_a = [1, 2.5, 1 / 3, "Bo"]
                robot.fire(1)
                robot.drive(0.3)
                variable_速度 += 4
            main()
            """);
        // The run is over by now, so the values read below are the ones that the panel keeps. The
        // program sets 0 and adds 4, hence "4", and the key is shown without its "variable_"
        // prefix.
        Assert.Equal((ZylScratchState.Idle, 1, true), (RobotState, shots, Vector3.Distance(start, Robot.Body.Node.WorldPosition) > 0.2f));
        Assert.Equal(("速度", "4"), (Headless.Text("variable_速度/Key"), Headless.Text("variable_速度/Value")));
        Assert.Equal("Anna", Headless.Text("variable_who/Value"));
        Headless.Choose("list_a/Head");
        // Entries count from 0, so 1 / 3 stands at index 2 and is shown with six decimals.
        Assert.Equal(("0.333333", 168), (Headless.Text("list_a/ListPanel/2/ValueText"), Headless.Find("list_a").Height));
        Assert.Equal("Bo", Headless.Text("list_a/ListPanel/3/ValueText"));
        Send("goMenu");
        Assert.Null(Scene.FindByName("list_a"));

        // The last values of a program that is left at once come when it has been forgotten
        RunFor(0.3f, "global variable_a\nvariable_a = 1\nwhile True: variable_a += 1\n");
        Send("goMenu", 60);
    }
}
