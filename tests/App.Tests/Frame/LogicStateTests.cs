/*
 * Checks the states that the application passes through and the systems that run in each of them.
 * Events sent through EventMachine ask LogicState for a change, and the tests then run frames and
 * look at the current state, the open views and the loaded scene. Systems are followed through the
 * log, where each start and stop leaves a line; reading them also clears the log, so each reading
 * covers only what came after the last.
 */
using Wheelhouse.Frame;
using Wheelhouse.Shell;
using State = Wheelhouse.Shell.LogicState.State;

namespace App.Tests.Frame;

public class LogicStateTests : FrameTest
{
    static State Current => ((LogicState)LogicRoot.Instance!).Current;

    /// <summary>The systems that were started and stopped since the last call, by their short names.</summary>
    string Systems()
    {
        var names = Log.Where(line => line.Contains("System : ["))
            .Select(line => (line.Contains("Stop") ? "-" : "") + line[(line.LastIndexOf(".System", StringComparison.Ordinal) + 7)..^3]);
        string systems = string.Join(' ', names);
        Log.Clear();
        return systems;
    }

    /// <summary>
    /// Clears the log at the end, so that the systems of the start don't appear in the first
    /// reading.
    /// </summary>
    void ToMenu()
    {
        Start(Wired.Screens);
        Headless.Seconds(2);
        Assert.Equal(State.GS_Menu, Current);
        Log.Clear();
    }

    [Fact]
    public void The_application_starts_and_leads_a_known_user_to_the_menu()
    {
        List<string> states = [];
        Start(Wired.Screens);
        // Registered after the start but before its first frame, and so in time for the first
        // state.
        EventMachine.Register(CommonEventID.Event_Logic_StateEnter, args => states.Add((string)args[0]!));
        Headless.Run();
        Assert.Equal("QXConnection MessageCenter Questionnaire CountryCode UploadDsp Guidance MotorAddress FirmwareUpgrade Setting"
            + " GamePadStatus Tutorial VersionComparison", Systems());
        // With the frame above this makes 60, one full second, and the logo must still be there.
        Headless.Run(59);
        Assert.Equal(State.GS_Initialize, Current);
        Assert.True(IsViewOpen(ModuleType.MT_Logo));
        Headless.Seconds(1);
        Assert.Equal(State.GS_Menu, Current);
        Assert.Equal("Menu", Systems());
        Assert.Equal(["StateInitialize", "StateMenu"], states);
        Assert.Equal("Menu", Scene.Loaded);
        Assert.False(IsViewOpen(ModuleType.MT_Logo));
    }

    [Fact]
    public void A_module_runs_until_its_way_back_is_taken()
    {
        ExpectErrors("Nothing runs MT_Account");
        ToMenu();
        // Runs twice, because a module that leaves something behind would show it on the second
        // visit.
        for (int i = 0; i < 2; i++)
        {
            EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
            Headless.Seconds(4);
            Headless.Click("CancelButton");   // there is no robot to connect
            Headless.Seconds(0.5f);
            // This event is the module's way back to the menu.
            EventMachine.SendEvent(Wheelhouse.Play.SPEventID.Event_UIEnd);
            Headless.Seconds(0.5f);
            Assert.Equal("-Menu SinglePlayer -SinglePlayer Menu", Systems());
        }
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_Account);
        // A module that nothing runs is refused, and the state remains as it was.
        Assert.Equal(State.GS_Menu, Current);
    }

    [Fact]
    public void A_module_that_fails_to_start_does_not_keep_the_loading_page()
    {
        ToMenu();
        // Makes the module fail while its view is being opened, in the middle of its start.
        EventMachine.Register(CommonEventID.Event_UIView_Open, args =>
        {
            if (args[0] is ModuleType.MT_SinglePlayer) throw new InvalidOperationException("broken");
        });
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        Headless.Seconds(4);
        Assert.False(IsViewOpen(ModuleType.MT_Loading));
        Scene.Close();
        Assert.Equal("broken", Errors[0].Message);
        Errors.Clear();
    }

    /// <summary>Ways out of the menu, and back after 0, 1 and 2 frames.</summary>
    [Theory]
    [InlineData(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer, CommonEventID.Event_Logic_EnterMenu)]
    [InlineData(CommonEventID.Event_Logic_Logout, null, CommonEventID.Event_Logic_Guidance)]
    [InlineData(CommonEventID.Event_Logic_FirmwareUpgrade, true, CommonEventID.Event_Logic_FirmwareUpgrade)]
    public void Leaving_before_the_scene_has_loaded_leaves_nothing_behind(CommonEventID there, object? what, CommonEventID back)
    {
        // The scene needs some frames to load, so the way back is taken before, during and after
        // the first of them.
        for (int frames = 0; frames < 3; frames++)
        {
            ToMenu();
            EventMachine.SendEvent(there, what);
            // The state changes as soon as the event is sent, even though its scene is still to
            // come.
            Assert.NotEqual(State.GS_Menu, Current);
            Headless.Run(frames);
            EventMachine.SendEvent(back, false);
            Headless.Seconds(3);
            Assert.Equal(State.GS_Menu, Current);
            Assert.DoesNotContain(Log, line => line.StartsWith("Error", StringComparison.Ordinal));
            // Only the menu stops and starts again: the state that was left early never started a
            // system of its own.
            Assert.Equal("-Menu Menu", Systems());
        }
    }

    [Fact]
    public void Setup_and_version_notice_wait_for_their_moment()
    {
        List<object?> notices = [];
        Start(Wired.Screens);
        Headless.Run();
        EventMachine.Register(CommonEventID.Event_Logic_VersionComparisonInfoShow, args => notices.Add(args[0]));
        // Sent during the start, the request waits until the menu has been reached.
        EventMachine.SendEvent(CommonEventID.Event_Logic_VersionComparison);
        Headless.Run(59);
        Assert.Empty(notices);
        Headless.Seconds(1);
        Assert.Equal([false], notices);

        EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, true);
        // The request for setup takes exactly 60 frames: after 59 the menu still stands, and the
        // next one brings the change.
        Headless.Run(59);
        Assert.Equal(State.GS_Menu, Current);
        Headless.Run();
        Assert.Equal(State.GS_Guidance, Current);
        Headless.Seconds(1);
        EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, false);

        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        // Within a module the notice comes at once, without a frame in between, and carries true
        // where the menu's carried false.
        EventMachine.SendEvent(CommonEventID.Event_Logic_VersionComparison);
        Assert.Equal([false, true], notices);
    }

    [Fact]
    public void Closing_ends_the_connection_and_then_stops_what_runs_the_last_one_first()
    {
        ToMenu();
        Scene.Close();
        // This is the order of starting turned round, with one exception: the connection started
        // first but stops right after the menu, ahead of the systems that were started later.
        Assert.Equal("-Menu -QXConnection -VersionComparison -Tutorial -GamePadStatus -Setting -FirmwareUpgrade -MotorAddress -Guidance"
            + " -UploadDsp -CountryCode -Questionnaire -MessageCenter", Systems());
    }

    [Fact]
    public void Quitting_closes_the_window_through_the_last_scene_and_nothing_turns_it_back()
    {
        StartToMenu();
        Headless.Tap(Engine.Key.Escape);
        // Gives the prompt time to appear before it is confirmed.
        Headless.Seconds(0.3f);
        Headless.Click(Confirm);
        // An invalid token would ask for another state, but the last state lets nothing replace
        // it.
        EventMachine.SendEvent(CommonEventID.Event_Logic_TokenInvalid);
        Assert.Equal((State.GS_End, false, "-Menu -QXConnection"), (Current, IsViewOpen(ModuleType.MT_Loading), Systems()));
        // The last scene loads within these frames and then closes the window.
        Headless.Run(3);
        Assert.Equal(("End", true), (Scene.Loaded, Window.Closed));
    }

    [Fact]
    public void Closing_the_window_over_the_open_settings_goes_through_the_last_state_and_saves_them()
    {
        List<object?> states = [];
        StartToMenu();
        EventMachine.Register(CommonEventID.Event_Logic_StateEnter, args => states.Add(args[0]));
        Headless.Click("Top/Icons/Setting");
        UserSettings.APPQuatily.Value = 2;
        // Starting anew closes the running application first. Its handlers don't pass to the new
        // one, so the list holds only the last state of the old.
        StartToMenu();
        Assert.Equal(["StateEnd"], states);
        // The new application reads the value from the same folder, which shows that closing has
        // saved it.
        Assert.Equal(2, UserSettings.APPQuatily.Value);
    }
}
