/*
 * Drives the settings window as a player would, by clicks, keys and sliders, and checks what it
 * shows, stores, reports and tells the robot. A page is opened by the name of its tab, and its
 * controls are then found by their paths. Several tests follow the window past its end: the robot
 * must be released, changes must outlast a restart, and a closed window must not stay in memory.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using Wheelhouse.Virtual;

namespace App.Tests.Settings;

public sealed class ViewSettingTests : SettingsTest
{
    /// <summary>
    /// A page missing from this list would slip past the tests that visit all pages.
    /// </summary>
    static readonly string[] tabs = ["Device", "Connect", "Display", "Control", "System"];

    [Fact]
    public void It_holds_the_robot_while_it_is_open_and_Escape_closes_the_topmost_thing_only()
    {
        Toast.ToastAction = null;
        Open("Connect", "APPanel/Edit");
        // While the window is open, multi-touch is off and the resident toast is hidden; both are
        // checked the other way round after it has closed.
        Assert.Equal((false, true), (Scene.Input.MultiTouch, Toast.GetCurResidentToastHide));
        Assert.Contains(Told("ZylVyrmekSystemFunctionEnable"), line => line.Contains("""{"id":5,"enable":false}"""));
        // The first Escape takes only the Wi-Fi view that the Edit button opened. The next one
        // closes the window, and the same key press must not go on to bring up the pause panel.
        Tap(Key.Escape);
        Assert.True(IsOpen && !Shown("WifiInfoView"));
        Open("Device");
        Assert.Equal((false, false), Try());

        Tap(Key.Escape);
        Assert.False(IsOpen || Shown("PausePanel"));
        Assert.Equal((true, false), (Scene.Input.MultiTouch, Toast.GetCurResidentToastHide));
        Assert.Contains(Told("ZylVyrmekSystemFunctionEnable"), line => line.Contains("""{"id":5,"enable":true}"""));
        Assert.Equal((true, true), Try());

        Open("Device");
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(2);
        Assert.False(IsOpen);
    }

    [Fact]
    public void Every_control_is_as_it_was_left_after_the_window_was_closed_with_the_settings_open()
    {
        (string Tab, string Control, string Part, float Value)[] changes =
        [
            ("Connect", "AutoBackDisconnectNode/SwitchButton", "", 1), ("Connect", "WiFiSignalQualityPanel/TapToggle", "/Manual", 1),
            ("Display", "VideoResolutionNode/TapToggle", "/HD", 0), ("Display", "AntiFlickerNode/TapToggle", "/Hz60", 2),
            ("Display", "Mixer/SliderR", "slide", 200), ("Display", "HeadLightNode/Slider", "slide", 30),
            ("Display", "FPVFullDisplayNode/SwitchButton", "", 1), ("Display", "FPVGimbalScaleNode/SwitchButton", "", 1),
            ("Display", "ReticleTypeNode/TapToggle", "/TypeA", 0),
            ("Display", "FPVBloodNode/SwitchButton", "", 0), ("Display", "AudioNode/SwitchButton", "", 0),
            ("Display", "APPQualityNode/TapToggle", "/High", 2),
            ("Control", "SensitivityNode/TapToggle", "/Custom", 1), ("Control", "GimbalPitchNode/Slider", "slide", 80),
            ("Control", "MoveSpeedNode/TapToggle", "/Custom", 3), ("Control", "BrakeAccNode/Slider", "slide", 20),
            ("System", "DeviceAudioNode/Slider", "slide", 15), ("System", "PowerModeNode/SwitchButton", "", 1),
            ("System", "PowerModeOnTimeNode/TapToggle", "/Seconds180", 2), ("System", "ProductImproveNode/SwitchButton", "", 1),
        ];
        // The value must differ from what is shown at first, or a change that got lost would go
        // unnoticed. The part "slide" drags the slider to the value; any other part is added to
        // the control's path and clicked, so an empty one clicks the switch itself. For a toggle
        // the value is what Shows gives for the chosen option, such as 2 for "/Hz60".
        foreach (var (tab, control, part, value) in changes)
        {
            Open(tab);
            Assert.NotEqual(value, Shows(control));
            if (part == "slide") Slide(control, value);
            else Choose(control + part);
        }

        // The settings are still open here, so the changes must be kept without the window being
        // closed first.
        Restart();
        // All pages are opened before the comparison, which reads controls from four of them.
        foreach (string tab in tabs) Open(tab);
        Assert.Equal(changes.Select(change => (change.Control, change.Value)),
            changes.Select(change => (change.Control, Shows(change.Control))));
        // The restored High quality has to reach the scene as well, not just its toggle.
        Assert.Equal(8, Scene.LeastSamples);
    }

    [Fact]
    public void Looking_at_all_pages_reports_what_they_show_and_changes_nothing()
    {
        // A custom value set beforehand, so that a page which wrote its own idea of the
        // sensitivity back would change the file.
        UserSettings.GimbalYawSensitivityCustom[ControllerType.CT_MouseKeyboard].Value = 77;
        SettingManager.SaveSettingToXML();
        ConfigurationManager.SaveSinglePlayerSettingToXml();
        string[] files = ["Setting.xml", "SinglePlayerConfiguration.xml", RobotMemory.FileName];
        // Files that don't exist are skipped, so one that is created by mere looking makes the
        // lists differ in length.
        string[] Read() => [.. files.Select(name => Path.Combine(App.Folder, name)).Where(File.Exists).Select(File.ReadAllText)];
        string[] before = Read();

        foreach (string tab in tabs) Open(tab);
        Close();
        Assert.Equal(before, Read());
        // Repeated reports count once. The order is by character code, which puts "display_FPV"
        // before "display_anti".
        Assert.Equal(
        [
            "control_control_mode=2", "control_firing_mode=0", "control_gyro=0", "control_move_speed=1", "control_safemode=0",
            "control_sensitivity=0", "control_sight_type=1", "control_vibration=0", "display_3d_quality=0",
            "display_FPV_gimbal_angle_readout=0", "display_FPV_hp_bar=1", "display_FPV_screen_adaptation=0", "display_anti_flickering=0",
            "display_led_color=5", "display_video_resolution=1", "system_gps_info=1", "system_language=1", "system_lowpower=0",
            "system_robot_volume=60", "system_voice_language=1",
        ], Usage.Distinct().Order(StringComparer.Ordinal));
    }

    [Fact]
    public void In_a_battle_speed_lights_and_firmware_are_left_out()
    {
        // The rows depend on the page told here, so it must be sent before the settings are
        // opened.
        ControllerFactory.Current.SendCurrState(ZylAppPage.MultiPlayerLobby, default);
        foreach (var (tab, row) in new[] { ("Control", "MoveSpeedNode"), ("Display", "RobotColorNode"), ("System", "FirmwareVersionNode") })
        {
            Open(tab);
            Assert.False(Shown(row), row);
        }
    }

    [Fact]
    public void The_badge_counts_unread_bulletins()
    {
        Open("Device");
        (int, string)[] cases = [(0, ""), (1, "Single 1"), (9, "Single 9"), (10, "Double 10"), (99, "Double 99"), (100, "Multiple ")];
        // Each count has its own badge by number of digits, and 0 has none. From 100 on the text
        // is empty, hence "Multiple " with nothing after the space. The names of all visible
        // badges are joined, so two at once would fail too.
        foreach (var (count, shown) in cases)
        {
            UIViewRoot.Find<ViewSetting>()!.OnUpdateBulletinBadageNumber(count);
            Assert.Equal(shown, string.Concat(((string[])["Single", "Double", "Multiple"]).Where(kind => Shown($"badageNumber{kind}"))
                .Select(kind => $"{kind} {Headless.Text($"badageNumber{kind}/Text")}")));
        }
    }

    [Fact]
    public void Keys_alone_reach_the_last_row_and_the_page_scrolls_along()
    {
        Open("Display");
        // Right moves the focus from the tabs into the page, where Down then goes from row to row.
        Tap(Key.Right);
        for (int i = 0; i < 14; i++) Headless.Tap(Key.Down);
        var focused = Scene.Focus.Current!.Node;
        Assert.Contains("APPQualityNode", focused.Path);
        // The click is the check that the page scrolled along and the row can be reached.
        Headless.Click(focused.Path);
    }

    [Fact]
    public void Closed_settings_are_forgotten()
    {
        var left = Visit();
        Headless.Seconds(1);
        GC.Collect();
        Assert.DoesNotContain(left, page => page.IsAlive);
        Assert.Equal((true, true), Try());
    }

    /// <summary>
    /// Inlined, the locals of this method could live on in the caller's frame and keep the view
    /// reachable during the collection. Only the weak reference may leave it.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    WeakReference[] Visit()
    {
        foreach (string tab in tabs) Open(tab);
        Open("Control", "ReticleAdjustNode/Button");
        Headless.Seconds(2);
        WeakReference view = new(Headless.Find("ViewSetting"));
        CommonEvents.CloseView(ModuleType.MT_Setting);
        // The pointer and the focus remember what they were on last
        Open("Device");
        Close();
        return [view];
    }
}
