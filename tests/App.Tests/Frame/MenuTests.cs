/*
 * Drives the main menu with simulated clicks, keys and pad buttons and checks what it leads to.
 * The constructor brings the application to the menu and then listens for Event_Logic_EnterModule,
 * so `entered` gathers the modules that were really entered, in order. Tests act through Headless
 * or Scene.Input and let time pass with Headless.Seconds or Run before they look at the outcome.
 * Several results depend on that time, so the waits are part of what is tested.
 */
using App.Tests.Control;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Shell;
using Wheelhouse.World;

namespace App.Tests.Frame;

public class MenuTests : FrameTest
{
    readonly List<object?> entered = [];

    public MenuTests()
    {
        StartToMenu();
        EventMachine.Register(CommonEventID.Event_Logic_EnterModule, args => entered.Add(args[0]));
    }

    /// <summary>
    /// The question about quitting shows as the MT_InfoShow view, so its existence stands for the
    /// question being open.
    /// </summary>
    static bool IsAsking => UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow);

    [Fact]
    public void An_entry_leads_into_its_module_once_after_half_a_second()
    {
        var entries = Headless.Find("Content").GetAll<MenuEntry>(hidden: false).ToList();
        Assert.Equal(["mainnenu_SinglePlayer_desc", "mainnenu_Battle_desc", "mainnenu_LAB_desc"],
            entries.Select(entry => entry.Node.Get<Text>("Text").Value));
        Assert.Equal(entries[0], Scene.Focus.Current);
        // An entry that is not interactable must not even take the focus when it is pressed, so
        // the focus is compared after press and release.
        entries[1].Interactable = false;
        Headless.Press("ButtonEnterBattle");
        Headless.Release();
        Assert.NotEqual(entries[1], Scene.Focus.Current);

        List<object?> notices = [];
        EventMachine.Register(CommonEventID.Event_Logic_VersionComparisonInfoShow, args => notices.Add(args[0]));
        // With 1 here a click raises the version notice with false instead of entering. The full
        // second waited is longer than the half-second delay of an entry, so a late entrance would
        // show up in `entered`.
        GlobeValue.VersionComparison = 1;
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(1);
        Assert.Equal([false], notices);
        Assert.Empty(entered);

        GlobeValue.VersionComparison = 0;
        InfoShow.ClosePrompt();
        Headless.Click("ButtonEnterSinglePlayer");
        // While the delay of the first click runs, the entry can neither be clicked, which
        // Headless reports by throwing, nor be started again with Return.
        Assert.Throws<HeadlessException>(() => Headless.Click("ButtonEnterSinglePlayer"));
        Headless.Tap(Key.Return);
        // 0.4 s is still too early and a further 0.1 s completes the half second. The list then
        // holds exactly one module, so the extra click and key added no second entrance.
        Headless.Seconds(0.4f);
        Assert.Empty(entered);
        Headless.Seconds(0.1f);
        Assert.Equal([ModuleType.MT_SinglePlayer], entered);
    }

    [Theory]
    [InlineData("Drama")]
    [InlineData("MediaLibrary")]
    [InlineData("ButtonEnterBattle")]
    public void Back_from_a_module_the_focus_is_on_the_way_into_it(string way)
    {
        Headless.Click(way);
        // The waits let the module open and the menu return. The focus is compared by node name,
        // so it has to land on the same way in that was clicked.
        Headless.Seconds(4);
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        Assert.Equal(way, Scene.Focus.Current?.Node.Name);
    }

    [Fact]
    public void Escape_asks_whether_to_quit_unless_something_lies_above()
    {
        Scene.Input.Press(Key.Escape);
        // Thirty more presses without a release imitate a held key. They must neither stack
        // further questions nor close the first one, hence exactly one child afterwards.
        for (int i = 0; i < 30; i++)
        {
            Scene.Input.Press(Key.Escape);   // held down, it repeats
            Headless.Run();
        }
        Scene.Input.Release(Key.Escape);
        Assert.Single(Headless.Find("ViewInfoShow").Children);
        // After the release a fresh Escape closes the question; half a second later its view must
        // be gone.
        Headless.Tap(Key.Escape);
        Headless.Seconds(0.5f);
        Assert.False(IsAsking);

        // With MT_Logo open, Escape must not raise the question. Once that view is closed, the
        // same key asks again.
        CommonEvents.OpenView(ModuleType.MT_Logo);
        Headless.Tap(Key.Escape);
        Assert.False(IsAsking);
        CommonEvents.CloseView(ModuleType.MT_Logo);
        Headless.Tap(Key.Escape);
        Assert.True(IsAsking);
    }

    [Fact]
    public void A_gamepad_alone_leads_through_the_menu()
    {
        // Holds the button for a whole second, which also outlasts the half-second delay of a menu
        // entry.
        void Press(PadButton button)
        {
            Scene.Input.Gamepad(0, button, down: true);
            Headless.Seconds(1);
            Scene.Input.Gamepad(0, button, down: false);
        }
        Scene.Input.GamepadFound(0, "pad");
        Press(PadButton.B);
        Assert.Single(Headless.Find("ViewInfoShow").Children);
        // Left moves to the answer that declines, and A takes it: the question goes and the log
        // has no line about quitting.
        Press(PadButton.Left);
        Press(PadButton.A);
        Assert.False(IsAsking);
        Assert.DoesNotContain("Log: quit the programe", Log);
        // With the question gone, A works on the menu again and enters the single player module
        // without the pad having chosen an entry first.
        Press(PadButton.A);
        Assert.Equal([ModuleType.MT_SinglePlayer], entered);
    }

    [Fact]
    public void The_quality_decides_how_finely_the_robot_is_drawn()
    {
        var card = new Sketch();
        // Level 7 gives the same 8 samples as level 2, and the return to 0 shows that the number
        // also goes down again. Each level is drawn once before the camera's target is read.
        foreach (var (level, samples) in new[] { (0, 4), (2, 8), (7, 8), (0, 4) })
        {
            DevicePaltform.SetAPPQuality(level);
            Scene.Draw(card);
            Assert.Equal(samples, ((Sketch.Paper)Scene.All<RobotStage>().Single().Camera.Target!).Samples);
        }
    }

    [Fact]
    public void The_firmware_badge_follows_what_is_known_of_the_robot()
    {
        (string, bool) Shown() => (Headless.Text("FirmVersion"), Headless.Find("FirmwareUpgradeStateInfo").Active);
        Assert.Equal(("N/A", true), Shown());
        // The version reported by the robot replaces N/A and is also stored in the preferences,
        // while the badge stays active. The version 00.00.00 further down switches the badge off.
        EventMachine.SendEvent(FUEventID.Event_GetDeviceCfgFinish, CheckingState.CheckSuccece, "01.02.0300");
        Assert.Equal(("01.02.0300", true), Shown());
        Assert.Equal("01.02.0300", ZylPlayerPrefs.GetString(Common.FirmwareVersionKey));
        EventMachine.SendEvent(MenuEventID.Event_UpdateFirmVersion, "00.00.00");
        Assert.Equal(("00.00.00", false), Shown());
    }

    [Fact]
    public void The_robot_finishes_what_it_shows_before_it_begins_anew()
    {
        var director = Scene.All<AutoDirector>().Single();
        // Accepted running times in frames. Which one a click starts is not fixed here, so each of
        // the ten rounds may match any of them, give or take two frames.
        int[] lengths = [180, 170, 270, 150, 18];
        for (int i = 0; i < 10; i++)
        {
            int frames = 0;
            for (Headless.Click("Time_robot"); director.isPlaying; frames++)
            {
                // A second click in the middle must not restart the show. If the one of 18 frames
                // began anew at frame 9, it would end near 27, which no length allows.
                if (frames == 9) Headless.Click("Time_robot");
                else Headless.Run();
            }
            Assert.Contains(lengths, length => Math.Abs(length - frames) <= 2);
        }
    }
}
