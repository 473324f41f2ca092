/*
 * Checks the tools' window as a whole: how it shares input, pointer and screen with the cockpit
 * and other views, what outlives it, and how some pages keep their data. The widest test walks
 * through the pages and tries their controls one after another: NextIn picks a control, Use works
 * it, and Look, taken before and after, tells together with a count of messages whether anything
 * came of it. The other tests follow single effects to the robot, the settings or a file.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Tools;
using Wheelhouse.Workbench;

namespace App.Tests.Tools;

/// <summary>The container, and what holds for all its pages.</summary>
public sealed class ToolsTests : ToolTest
{
    [Fact]
    public void Over_the_cockpit_they_silence_its_controls_stay_on_top_and_leave_nothing_behind()
    {
        ToCockpit();
        Assert.Empty(Scene.All<SystemUpgradeTestTool>());
        Open("WiFi");
        // W stays held until the views are closed, so input leaking through to the cockpit would
        // show up as a joystick value or a message.
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.5f);
        Assert.Equal(default, K7_Joystick.Instance!.JoystickValue);   // by which a followed person is approached
        Headless.OpenView(ModuleType.MT_Setting);

        Assert.Empty(Told("ZylMainControllerVirtualStick", "ZylVyrmekWaterGunWaterGunFire"));
        Assert.Equal(PointerMode.Free, StandaloneControl.Instance!.Pointer);
        Choose("MenuScrollView/Viewport/Content/APP");   // nothing covers the tab

        // Escape closes one layer at a time: first the tools, then the settings view, which was
        // opened after them but lies beneath.
        Headless.Tap(Key.Escape);
        Headless.Seconds(0.5f);
        Assert.False(AreOpen);
        Assert.True(IsViewOpen(ModuleType.MT_Setting));
        // Leaving the Wi-Fi page must switch off the reports it asked for.
        Assert.Contains("""ZylWiFiLinkSNRPushEnabled {"value":false}""", Told());

        Headless.Tap(Key.Escape);
        Scene.Input.Release(Key.W);
        Headless.Seconds(1);
        Log.Clear();
        Push(ZylKeys.ZylCameraCurrentCameraIndex, "1");
        Scene.Input.Press(Key.W);
        Headless.Seconds(1);
        Assert.DoesNotContain(Log, line => line.Contains("current index") || line.Contains("SDR:"));
        Assert.True(Robot.Body.Speed.X > 0.3f);
    }

    /// <summary>With a robot, each control must change something; without one, none may throw.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_control_does_something_or_its_panel_says_that_it_does_not(bool linked)
    {
        ExpectErrors("SendFire : 1");
        ToCockpit();
        if (!linked) Robot.Drop();
        List<string> idle = [];
        int heard = 0;
        // Messages with this key are left out of the count, so they can't make an idle control
        // look busy.
        Robot.Heard += line =>
            heard += line.Contains(ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylSDRLinkUpdateConfigs).ToString("X8")) ? 0 : 1;

        // The Wi-Fi page comes last, and may cost the link
        foreach (string name in ViewInnerTools.PageNames)
        {
            Open(name["View".Length..]);
            var page = Headless.Find($"RightBar/Content/{name}");
            // Input fields aren't tried themselves; filling the empty ones gives the buttons
            // beside them something to send.
            foreach (var field in page.GetAll<InputField>().Where(field => field.Value == "")) field.Value = "FR";
            foreach (var (i, group) in page.GetAll<Stack>().Where(group => group.Node.Name.StartsWith("Tool")).Index())
                group.Node.Name += i;   // so that each path leads to one control
            HashSet<Widget> used = [];
            // Asked afresh for each step, because a control may show or hide others; those already
            // used are remembered, so none comes twice.
            while (NextIn(page, used) is { } control)
            {
                string before = Look(control);
                int heardBefore = heard;
                Use(control);
                // A control passes if the robot heard a message, if Look changed, or if a panel
                // around it says that it isn't sent.
                if (heard == heardBefore && Look(control) == before && !SaysNotSent(control.Node)) idle.Add(control.Node.Path);
                if (Scene.All<ViewInfoShow>().Any(prompt => prompt.Node.GetInParents<ViewInnerTools>() is not null))
                    Headless.Tap(Key.Escape);
                // Late answers arrive now and not between the next control's two looks.
                Headless.Seconds(0.5f);
            }
        }
        // Without a link the walk itself is the test, since nothing may throw. Joining the paths
        // makes a failure name the controls.
        if (linked) Assert.Equal("", string.Join('\n', idle.Where(path => !waitForMore.Any(path.Contains))));
    }

    /// <summary>Those that only act with another: values that a button sends, or counters that are 0 already. One throws.</summary>
    static readonly string[] waitForMore =
        ["/RobotIDNode", "/SkillIDNode", "/DeviceIDNode", "/SendTeamIDNode", "/SendRoleIDNode", "/SendColor", "Counters"];

    /// <summary>Choices come last, since they hide other controls.</summary>
    static Widget? NextIn(Node page, HashSet<Widget> used)
    {
        // A choice that is already on would do nothing when clicked, so it is passed over without
        // being marked as used and gets its turn once another choice has switched it off.
        // Exception is left to a test of its own. False sorts before true, which puts members of a
        // toggle group last.
        var next = page.GetAll<Widget>()
            .Where(one => one is not InputField && one.Usable && one.Node.Shown && one.Node.Name != "Exception" && !used.Contains(one))
            .Where(one => one is not Toggle { IsOn: true } || one.Node.Parent!.Get<ToggleGroup>() is null)
            .OrderBy(one => one.Node.Parent!.Get<ToggleGroup>() is not null).FirstOrDefault();
        if (next is not null) used.Add(next);
        return next;
    }

    /// <summary>
    /// Climbs to the root first, so a note on any panel around the control counts.
    /// </summary>
    static bool SaysNotSent(Node? node) => node is not null && (SaysNotSent(node.Parent)
        || node.Find("Head/Note") is { Active: true } note && note.Get<Text>()!.Value.Contains("Not sent"));

    void Use(Widget control)
    {
        // Picks a move that changes the value: a list wraps from its last option to the first, and
        // a slider at its maximum goes left.
        if (control is Dropdown list) Headless.InFrame(() => list.Index = (list.Index + 1) % list.Options.Length);
        else if (control is Slider slider) Headless.InFrame(() => slider.Take(slider.Value < slider.Max ? Command.Right : Command.Left));
        else Headless.Click(control.Node.Path[control.Node.Path.IndexOf("RightBar")..]);
        Headless.Run(3);
    }

    /// <summary>All that a control may change, but for what its own row shows.</summary>
    string Look(Widget control) => string.Join('|',
    [
        .. Scene.All<Text>().Where(text => text.Node.Shown && text.Node.Parent != control.Node.Parent).Select(text => text.Value),
        .. control.Node.GetInParents<UITool>()!.Node.GetAll<Image>()
            .Where(image => image.Node.Name == "Color").Select(image => image.Color),
        Toasts.Count, GlobeValue.IsSimulator, Languages.i18nDebug, Window.FrameRate, Scene.All<Component>().Count(),
        ZylLabManager.Instance.mLabEnvironment, ZylLabManager.Instance.mCourseEnvironment,
        ZylPlayerPrefs.GetInt("WiFiCountryCodeSwitch", 1),
        SystemUpgradeTestTool.Instance.mFaildExit, SystemUpgradeTestTool.Instance.mLowVersion, Log.Count(line => line.Contains("开始查询")),
    ]);

    [Fact]
    public void The_language_list_opens_above_them_and_the_exception_test_throws_once()
    {
        Open("APP");
        Choose("Language", "MultiSelect/List/Content/Cell4", Confirm);
        Assert.Equal(ZylLanguageType.de, Languages.CurrentLanguageType);
        Assert.False(IsViewOpen(ModuleType.MT_InfoShow));

        Choose("Exception");
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void The_overlays_outlive_them_show_what_they_are_given_and_let_clicks_through()
    {
        Open("APP");
        // The last click goes to a tab below the two overlays and must get through them.
        Choose("DebugInfoSwitchNode/Toggle", "OscilloscopeSwitchNode/Toggle", "MenuScrollView/Viewport/Content/Lab");
        Assert.True(Headless.Find("RightBar/Content/ViewLab").Shown);
        Headless.Tap(Key.F12);

        ViewDebugInfo.InfoDelegate kept = () => "one\ttwo", removed = () => "three";
        ViewDebugInfo.Instance!.AddInfo(kept);
        ViewDebugInfo.Instance.AddInfo(removed);
        ViewDebugInfo.Instance.RemoveInfo(removed);
        foreach (var (value, capacity) in (ReadOnlySpan<(float, int)>)[(5, 2), (0, 100), (-30, 100)])
            EventMachine.SendEvent(InnerToolsEventID.ITEventID_Oscillosco, "yaw", value, capacity);
        Headless.Run(2);

        Assert.EndsWith("</color>\none\ntwo", Headless.Text("ViewDebugInfo/Text"));
        var line = Headless.Find("Container/yaw");
        // Two points remain of three values: the 5 came with a capacity of 2 and is gone once the
        // capacity is 100. Zero lies at half the height and -30 at 30 less, and the points are
        // spread over the width at 1/2 and 2/2.
        Assert.Equal([line.Size / 2, new(line.Width, line.Height / 2 - 30)], line.Get<Polyline>()!.Points);
    }

    [Fact]
    public void The_mouse_page_shows_the_pointer_only_while_its_switch_is_on()
    {
        Open("PCControl");
        Choose("PCControlEnableNode/Toggle");
        Assert.Equal($"{(int)Scene.Input.MousePosition.X}", Shown("MouseX"));
        Choose("PCControlEnableNode/Toggle");
        Assert.Equal("–", Shown("MouseX"));
    }

    [Fact]
    public void The_simulator_switch_holds_for_the_next_cockpit()
    {
        Open("APP");
        Choose("SimulatorSwitchNode/Toggle", "ViewInnerTools/Close");
        ToCockpit();
        Scene.Input.Press(Key.W);
        Headless.Seconds(1);

        Assert.Empty(Told("ZylMainControllerVirtualStick"));
        Assert.Contains(Scene.All<Wheelhouse.Control.SimulatedRobot>(), robot => robot.Speed.X > 0.3f);

        Scene.Input.Release(Key.W);
        Open("APP");
        Choose("SimulatorSwitchNode/Toggle", "ViewInnerTools/Close");   // the running cockpit keeps its robot
        Headless.Seconds(1);
        Scene.Input.Press(Key.W);
        Headless.Seconds(1);
        Assert.Empty(Told("ZylMainControllerVirtualStick"));
    }

    [Fact]
    public void Programs_survive_deciphering_and_enciphering_and_are_converted_as_copies()
    {
        var store = ZylLabManager.Instance;
        var program = store.NewProject();
        program.CodeType = DspCodeType.Scratch;
        // The indented comment line is there for the conversion, whose copy comes without it.
        program.PythonCode = "a = 1\n  # note\nb = 2";
        store.SaveProject(program);
        string file = store.PathForProject(program), plain = PathOf($"dsp_projects/decrypted_project/{Path.GetFileName(file)}");
        Open("Lab");

        Choose("Decrypt");
        Assert.Contains("b = 2", File.ReadAllText(plain));
        Choose("Encrypt");
        // Both files read the same again, so deciphering and enciphering lose nothing.
        Assert.Equal(File.ReadAllText(file), File.ReadAllText(plain));

        Choose("Convert");
        Assert.Contains(program, store.BlockProjects);
        Assert.Equal("a = 1\nb = 2", store.PythonProjects.Single(one => one.Title == program.Title).PythonCode);
    }

    [Fact]
    public void Colours_come_back_from_their_file_unless_it_is_missing_or_damaged()
    {
        Open("RGBLight");
        Choose("BattleColorTittleNode/Read");
        // Players are numbered from 1, so number 3 is index 2 in the colour lists.
        Slide("PlayerNumNode", 3);
        Slide("BattlePlayerNodeG", 77);
        Choose("BattleColorTittleNode/Save");
        Slide("BattlePlayerNodeG", 5);
        Choose("BattleColorTittleNode/Read");
        Assert.Equal(77, GlobeValue.CommonPlayerUIColors[2].G);

        Slide("BattleRobotNodeB", 9);
        string file = PathOf("BattleColorsData.log");
        // One spoilt piece in the list must make the whole reading fail and leave the unsaved 9 in
        // place.
        File.WriteAllText(file, string.Join(',', File.ReadAllText(file).Split(',').Select((piece, i) => i == 30 ? "x" : piece)));
        Choose("BattleColorTittleNode/Read");
        Assert.Equal(9, GlobeValue.CommonRobotColors[2].B);
        // In order: no file exists yet, the colours are saved, they are read, and the damaged file
        // is refused.
        Assert.Equal(["读取失败", "保存成功", "读取成功", "读取失败"], Toasts);
    }
}
