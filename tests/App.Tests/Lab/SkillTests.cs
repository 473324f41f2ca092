/*
 * Puts programs into the robot's two slots, 0 for the cockpit's skill and 10 for the robot's
 * button, and checks who may start them, what ends them and what the cockpit shows.
 * Programs.Install stores and uploads them; keys, control messages or PressButton then start them.
 * Machine gives the state on the robot's side, while panels and answers show the same events from
 * the app. The last two tests leave the slots aside and look at the code display and at sharing
 * files.
 */
using App.Tests.Play;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Bridge.ZylScratchState;

namespace App.Tests.Lab;

/// <summary>Programs in the robot's slots, seen from the cockpit.</summary>
public sealed class SkillTests : PlayTest
{
    ProgramsModule Machine => Robot.Get<ProgramsModule>();

    /// <summary>
    /// Keeps the link down for half a second, then gives the app a second to send what follows a
    /// new link.
    /// </summary>
    void Relink()
    {
        Robot.Drop();
        Headless.Seconds(0.5f);
        Robot.Restore();
        Headless.Seconds(1);
    }

    [Fact]
    public void Every_link_empties_both_slots_and_fills_them_again_and_each_request_is_answered_once()
    {
        List<string> answers = [];
        Action<bool> Answer(string what) => ok => answers.Add($"{what} {ok}");
        var (a, b) = (Programs.Install("", 0, Answer("A")), Programs.Install("", 10, Answer("B")));
        // An unknown guid is refused at once, so its answer comes before those of the two uploads
        // asked for earlier.
        EventMachine.SendEvent(LABEventID.Event_UploadScratch, "unknown", Answer("unknown"));
        Headless.Run(2);
        Assert.Equal(["unknown False", "A True", "B True"], answers);

        // Clears what has been told so far, so that only the messages of the new link are
        // compared: slot 10 is emptied, then 0, and both are filled in the order 0, 10.
        Forget();
        Relink();
        Assert.Collection(Told(nameof(ZylVyrmekSystemUninstallScratchSkill), nameof(ZylVyrmekSystemUploadScratch)),
            line => Assert.EndsWith("10}", line), line => Assert.EndsWith(":0}", line),
            line => Assert.Contains($"\"SkillIndex\":0,\"guid\":\"{a.GuidNum}\"", line),
            line => Assert.Contains($"\"SkillIndex\":10,\"guid\":\"{b.GuidNum}\"", line));

        answers.Clear();
        Robot.Drop();
        // Without a link each request must still be answered, with false and just once, so that no
        // caller is left waiting.
        Programs.Install("", 0, Answer("install"));
        EventMachine.SendEvent(LABEventID.Event_UploadScratch, a.GuidNum, Answer("upload"));
        Headless.Seconds(1);
        Assert.Equal(["install False", "upload False"], answers);
    }

    [Theory]
    [InlineData("")]
    [InlineData("1 / 0")]
    [InlineData("robot.drive(0.3)")]
    public void The_panel_closes_by_itself_when_the_skill_ends(string code)
    {
        List<bool> running = [];
        Headless.Find("CustomSkillPanel").Get<CustomSkillPanel>()!.Changed += running.Add;
        Programs.Install(code);
        Tap(Key.Q);
        Headless.Seconds(2);
        // One opening and one closing, whether the program is empty, fails or drives.
        Assert.Equal([true, false], running);
    }

    [Fact]
    public void The_cockpits_centred_sticks_leave_a_skill_alone_a_moved_one_wins_and_a_new_upload_renews_it()
    {
        int shots = 0;
        Robot.Body.Shot += _ => shots++;
        var skill = Programs.Install("");
        // The skill was installed empty. Changing its code has no effect on the robot until it is
        // uploaded again, so the movement below shows that the slot was renewed.
        skill.PythonCode = "robot.roll(0.4)\nrobot.fire(2)\nrobot.wait(100)";
        EventMachine.SendEvent(LABEventID.Event_UploadScratch, skill.GuidNum, null);
        Tap(Key.Q);
        Headless.Seconds(0.5f);
        Assert.Equal((0.4, 2), (Math.Round(Robot.Body.Speed.X, 1), shots));
        // The skill still asks for 0.4 forwards. A speed below -0.3 shows that the key has taken
        // over.
        Scene.Input.Press(Key.S);
        Headless.Seconds(1);
        Assert.True(Robot.Body.Speed.X < -0.3f);

        ControllerFactory.Current.SendKill();
        Headless.Run(3);
        Assert.Equal((Idle, false), (Machine.State, Shown("CustomSkillPanel")));
    }

    [Fact]
    public void Only_the_skill_obeys_the_switches_and_only_the_buttons_program_outlives_the_link()
    {
        const string Rolling = "robot.roll(0.2)\nrobot.wait(100)";
        Programs.Install(Rolling, 0);
        Programs.Install(Rolling, 10);
        Tap(Key.Q);
        var off = new ZylFunctionEnableParamValue();
        off.SetFunctionEnable(ZylQxEnableFunctionType.MovementControl, false);
        ControllerFactory.Current.SendVyrmekSystemFunctionEnable(off);
        // The button must not replace the running skill, and with movement switched off the skill
        // stands still.
        Machine.PressButton();
        Headless.Seconds(1);
        Assert.Equal((CustomSkillRunning, 0), (Machine.State, Math.Round(Robot.Body.Speed.X, 1)));

        // Losing the link ends the skill. The button's program then moves at 0.2, so the switch
        // that held the skill doesn't apply to it, and a second press ends it.
        Robot.Drop();
        Assert.Equal(Idle, Machine.State);
        Machine.PressButton();
        Headless.Seconds(1);
        Assert.Equal((OfflineSkillRunning, 0.2), (Machine.State, Math.Round(Robot.Body.Speed.X, 1)));
        Machine.PressButton();
        Assert.Equal(Idle, Machine.State);
    }

    [Fact]
    public void A_robot_that_is_switched_off_ends_its_program_and_starts_none()
    {
        Programs.Install("robot.wait(100)", 10);
        Machine.PressButton();
        Assert.Equal(OfflineSkillRunning, Machine.State);
        // The button is tried once more after the shutdown, since it works without a link and
        // could otherwise start the program again.
        ControllerFactory.Current.SendRobotShutdown();
        Headless.Seconds(1);
        Assert.Equal(Idle, Machine.State);
        Machine.PressButton();
        Assert.Equal(Idle, Machine.State);
    }

    [Fact]
    public void A_start_is_refused_for_an_unknown_program_while_one_runs_and_while_the_skill_cools_down()
    {
        List<bool> answers = [];
        var control = ControllerFactory.Current;
        var skill = Programs.Install("robot.wait(1)");
        control.SendJudgeConfiguration(ConfigurationManager.GetConfigurationTable(ConfigurationType.MultiPlayer));
        control.SendRunScript("unknown", "", true, answers.Add);
        control.SendCustomSkill(answers.Add);
        control.SendRunScript(skill.GuidNum, "", true, answers.Add);
        // The skill lasts only one second, so after nine it is the cooldown that refuses it.
        // Another 1.1 seconds later it may start, which puts the end of the cooldown between the
        // two. The earlier refusals are for the unknown guid and for a start while the skill runs.
        Headless.Seconds(9);
        control.SendCustomSkill(answers.Add);
        Headless.Seconds(1.1f);
        control.SendCustomSkill(answers.Add);
        Headless.Run();
        Assert.Equal([false, true, false, false, true], answers);
    }

    [Fact]
    public void A_program_is_typed_out_without_its_comments_and_its_tags_show_as_text()
    {
        var panel = Scene.Open("PyCodeShowPanel", Headless.Find("ViewSinglePlayer")).Get<PyCodeShowPanel>()!;
        panel.StartShow("a b", "x = 1\n# no\n  # no\n<b>");
        // One character appears in each frame and blanks take none: 10 for "Running...", 2 for the
        // title and 6 for the code make 18, so after 17 the display isn't over yet.
        Headless.Run("Running...".Length + "ab".Length + "x=1<b>".Length - 1);
        Assert.False(panel.isCodeShowOver);
        Headless.Run(2);
        var code = panel.Node.Get<Text>("Panel/CodeMask/CodeText");
        Assert.Equal((true, Text.Escape("x = 1\n<b> ")), (panel.isCodeShowOver, code.Value));
        // Read as a tag, <b> would take no room. The escaped text must be clearly wider, which
        // shows that it is drawn as letters.
        Assert.True(code.Measure(Text.Escape("<b>")) > code.Measure("<b>") + 20);
    }

    [Fact]
    public void A_shared_file_goes_to_the_documents_and_overwrites_nothing()
    {
        Robot.Machine.Documents = PathOf("documents");
        File.WriteAllText(PathOf("Walk.dsp"), "program");
        // The second share of the same file gets the name "Walk (1).dsp", and the missing file
        // adds nothing.
        foreach (string file in (string[])["Walk.dsp", "Walk.dsp", "missing.dsp"])
        {
            ZylControllerManager.Instance.GetNativeController().ShareFile(PathOf(file));
            Headless.Run(2);
        }
        Assert.Equal(["Walk (1).dsp", "Walk.dsp"],
            Directory.GetFiles(PathOf("documents")).Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }
}
