using System.Numerics;
using Engine;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class MenuTests : FrameTest
{
    readonly List<object?> entered = [];

    public MenuTests()
    {
        StartAll();
        Headless.Seconds(4);   // until the loading page has gone
        EventMachine.Register(CommonEventID.Event_Logic_EnterModule, args => entered.Add(args[0]));
    }

    static bool IsAsking => UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow);

    [Fact]
    public void An_entry_leads_into_its_module_once_after_half_a_second()
    {
        var entries = Headless.Find("Content").GetAll<MenuEntry>(hidden: false).ToList();
        Assert.Equal(["Single player", "Battle", "Lab"], entries.Select(entry => entry.Node.Get<Text>("Text").Value));
        Assert.Equal(entries[0], Scene.Focus.Current);

        List<object?> notices = [];
        EventMachine.Register(CommonEventID.Event_Logic_VersionComparisonInfoShow, args => notices.Add(args[0]));
        GlobeValue.VersionComparison = 1;
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(1);
        Assert.Equal([false], notices);
        Assert.Empty(entered);

        GlobeValue.VersionComparison = 0;
        Headless.Click("ButtonEnterSinglePlayer");
        Assert.Throws<HeadlessException>(() => Headless.Click("ButtonEnterSinglePlayer"));
        Headless.Tap(Key.Return);
        Headless.Seconds(0.4f);
        Assert.Empty(entered);
        Headless.Seconds(0.1f);
        Assert.Equal([ModuleType.MT_SinglePlayer], entered);
    }

    [Fact]
    public void Escape_asks_whether_to_quit_unless_something_lies_above()
    {
        Scene.Input.Press(Key.Escape);
        for (int i = 0; i < 30; i++)
        {
            Scene.Input.Press(Key.Escape);   // held down, it repeats
            Headless.Run();
        }
        Scene.Input.Release(Key.Escape);
        Assert.Single(Headless.Find("ViewInfoShow").Children);
        Headless.Tap(Key.Escape);
        Headless.Seconds(0.5f);
        Assert.False(IsAsking);

        CommonEvents.OpenView(ModuleType.MT_Logo);
        Headless.Tap(Key.Escape);
        Assert.False(IsAsking);
        CommonEvents.CloseView(ModuleType.MT_Logo);
        Headless.Tap(Key.Escape);
        Assert.True(IsAsking);
    }

    [Fact]
    public void The_firmware_badge_follows_what_is_known_of_the_robot()
    {
        (string, bool) Shown() => (Headless.Text("FirmVersion"), Headless.Find("FirmwareUpgradeStateInfo").Active);
        Assert.Equal(("N/A", true), Shown());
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
        int[] lengths = [180, 170, 270, 150, 18];
        for (int i = 0; i < 10; i++)
        {
            int frames = 0;
            for (Headless.Click("Time_robot"); director.isPlaying; frames++)
            {
                if (frames == 9) Headless.Click("Time_robot");
                else Headless.Run();
            }
            Assert.Contains(lengths, length => Math.Abs(length - frames) <= 2);
        }
    }

    [Fact]
    public void Arrows_reach_everything()
    {
        foreach (var button in Scene.All<Button>()) button.Interactable = true;
        var all = Scene.Focus.Reachable().ToHashSet();
        Assert.Equal(11, all.Count);
        var waiting = new Queue<IFocus>([Scene.Focus.Current!]);
        HashSet<IFocus> reached = [.. waiting];
        while (waiting.TryDequeue(out var from))
            foreach (var direction in (Command[])[Command.Up, Command.Down, Command.Left, Command.Right])
            {
                Scene.Focus.Set(from);
                Scene.Focus.Do(direction);
                if (reached.Add(Scene.Focus.Current!)) waiting.Enqueue(Scene.Focus.Current!);
            }
        Assert.Equal(all, reached);
    }

    [Fact]
    public void Every_language_has_its_texts_and_they_fit()
    {
        Headless.Find("FirmwareUpgradeStateInfo/ImageBg").Active = true;
        foreach (var size in (Vector2[])[new(1280, 720), new(1024, 768), new(2560, 1080)])
        {
            Scene.Resize((int)size.X, (int)size.Y);
            foreach (var language in Enum.GetValues<ZylLanguageType>())
            {
                Languages.SetCurrentLanguageType(language);
                Headless.Run();
                foreach (var text in Headless.Find("ViewMenu").GetAll<Text>(hidden: false))
                    Assert.True(text.Fits && !text.Value.StartsWith("key:", StringComparison.Ordinal), $"{language}: {text.Node.Path} \"{text.Value}\"");
            }
        }
    }
}
