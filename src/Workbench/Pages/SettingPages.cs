/*
 * Builds the pages of the settings tabs and of what opens from their controls. ToTab does most of
 * the work: it goes to the menu, opens a tab and then chooses the given controls in order,
 * scrolling each into view first. The pages differ mainly in those paths, and in what they push
 * from the simulated robot before or after. OpenTab is the part without the menu, for pages that
 * must change something in between.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Workbench;

/// <summary>The five pages of the settings with and without a robot, and all that opens from them.</summary>
sealed class SettingPages : IPageList
{
    /// <summary>
    /// Each name is also part of node paths, such as ViewSetting/Tabs/Display and
    /// DisplayScrollView/Viewport, and of page names. The order counts too, since the End pages
    /// take those from index 2 on: Display, Control and System.
    /// </summary>
    public static readonly string[] Tabs = ["Device", "Connect", "Display", "Control", "System"];

    public IEnumerable<Page> Pages =>
    [
        .. Tabs.Select(tab => new Page($"Settings{tab}", use => ToTab(use, tab))),
        .. Tabs.Select(tab => new Page($"Settings{tab}Unlinked", use =>
        {
            use.ToMenu();
            // The robot is dropped between the menu and the tab, which is why ToTab cannot be used
            // here.
            Steps.Robot.Drop();
            OpenTab(use, tab);
        })),
        .. Tabs[2..].Select(tab => new Page($"Settings{tab}End", use =>
        {
            ToTab(use, tab);
            use.InFrame(() => EventMachine.SendEvent(FUEventID.Event_GamePadAppFrimVersionInfo, false, true, "01.00.0012", 1, "pad.bin"));
            use.Run();
            // An offset larger than any content asks for the very end without knowing the tab's
            // height. The frame before it handles the event just sent, and the one after it lets
            // the new offset take effect.
            use.Find($"{tab}ScrollView/Viewport").Get<ScrollRect>()!.Offset = new(0, float.MaxValue);
            use.Run();
        })),
        new("SettingsFaults", use =>
        {
            ToTab(use, "Device");
            // The doubled braces insert values into the raw string, so the hexadecimal codes reach
            // the JSON as decimal numbers.
            Steps.Robot.Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{0x03008205}},{{0x0300CB01}},{{0x01048001}}]}""");
            Steps.Robot.Push(ZylVyrmekSystemWorkingDevices, """{"list":[256,260,768,778,788,789,790,791,1024,5888,6145,6147,6148,6149]}""");
            use.Seconds(0.5f);
        }) { Walk = Walk.EachLanguage },
        new("SettingsSensitivity", use => ToTab(use, "Control", "ControllerNode/TapToggle/Touch", "SensitivityNode/TapToggle/Custom")),
        new("SettingsSensitivityKeys", use => ToTab(use, "Control", "SensitivityNode/TapToggle/Custom")),
        new("SettingsSpeed", use =>
        {
            ToTab(use, "Control", "MoveSpeedNode/TapToggle/Custom");
            Reveal(use, "MoveSpeedNode/MoveNode/Reset");
        }),
        new("SettingsBeads", use => ToTab(use, "Control", "WaterGunModeNode/TapToggle/Beads", Steps.Confirm)),
        new("SettingsChannels", use =>
        {
            ToTab(use, "Connect", "WiFiSignalQualityPanel/TapToggle/Manual");
            use.Seconds(2);
            Reveal(use, "AutoBackDisconnectNode");
        }),
        new("SettingsRouter", use =>
        {
            ToTab(use, "Connect");
            Steps.Robot.Push(ZylWiFiLinkMode, """{"value":2}""");
            use.Seconds(0.5f);
        }),
        new("SettingsWifi", use => ToTab(use, "Connect", "APPanel/Edit")),
        new("SettingsWifiInfo", use => ToTab(use, "Connect", "APPanel/Info")),
        new("SettingsSleep", use => ToTab(use, "System", "PowerModeNode/SwitchButton")),
        new("SettingsPrivacy", use => ToTab(use, "System", "ActionsNode/Privacy")),
        new("SettingsReticle", use =>
        {
            ToTab(use, "Control", "ReticleAdjustNode/Button");
            use.Seconds(2);
            for (int i = 0; i < 9; i++) use.Tap(Key.Right, Key.S);
        }),
        new("SettingsReticleLocked", use =>
        {
            // Runs before ToTab, so the gun lock is already set when the reticle page opens.
            use.InFrame(static () => new DriveScope(ControllerFactory.Current, locked: false) { GunLock = true });   // by the safety switch
            ToTab(use, "Control", "ReticleAdjustNode/Button");
            use.Seconds(2);
        }),
        .. ((string[])["Touch", "Gamepad", "Keys"]).Select(device =>
            new Page($"SettingsTutorial{device}", use => ToTab(use, "Control", $"TutorialNode/Buttons/{device}"))),
    ];

    /// <summary>Leads from the start to a tab, and on through some of its controls.</summary>
    public static void ToTab(Headless use, string tab, params ReadOnlySpan<string> controls)
    {
        use.ToMenu();
        use.Seconds(2);
        OpenTab(use, tab);
        foreach (string control in controls)
        {
            // A control may lie outside the visible part of its list, so it is scrolled into view
            // before it is chosen. Later paths may name nodes that an earlier choice has opened.
            Reveal(use, control);
            use.Choose(control);
        }
    }

    static void OpenTab(Headless use, string tab) => use.Choose("Top/Icons/Setting", $"ViewSetting/Tabs/{tab}");

    static void Reveal(Headless use, string path)
    {
        // A control outside a ScrollRect has nothing to scroll, and then only the frame is run.
        use.Find(path).GetInParents<ScrollRect>()?.Show(use.Find(path));
        use.Run();
    }
}
