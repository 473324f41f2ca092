/*
 * Builds one page for each internal tool, two further views of the chassis tool, and one with the
 * overlays together. The tool pages open from the menu and are given something to show by Use,
 * while the chassis and overlay pages need the cockpit first.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Tools;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Every page of the internal tools, and their overlays. Their texts are the same in all languages.</summary>
sealed class ToolPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        .. ViewInnerTools.PageNames.Select(static name => name["View".Length..]).Select(static tab => new Page($"Tool{tab}", use =>
        {
            use.ToMenu();
            use.OpenTool(tab);
            Use(use, tab);
            use.Seconds(2.5f);
        }) { Walk = Walk.Once }),
        new("ToolChassisParameters", use => ToChassis(use, "Toggle2")) { Walk = Walk.Once },
        new("ToolChassisMotors", use => ToChassis(use, "Toggle3")) { Walk = Walk.Once },
        new("ToolOverlays", ToOverlays) { Walk = Walk.Once },
    ];

    /// <summary>Gives a page something to show.</summary>
    static void Use(Headless use, string tab)
    {
        // Only these three tabs need a control to be used; any other is shown as it opens.
        if (tab == "Gimbal") use.Click("AutoCalibrate");
        if (tab == "Judge") use.Click("SendSkill");
        if (tab == "ChipTz8") use.Choose("Tz8Node/Poll/Toggle", "MCNode/Poll/Toggle");
    }

    static void ToChassis(Headless use, string view)
    {
        CockpitPages.ToCockpit(use);
        use.OpenTool("Chassis");
        use.Find("speedXNode/speedXSlider").Get<Slider>()!.Value = 0.4f;
        use.Choose("speedRunNode/Toggle", $"Views/Choice/{view}");
    }

    static void ToOverlays(Headless use)
    {
        CockpitPages.ToCockpit(use);
        Outside.Current.Device!.SetUpMarkers(MarkerLayout.Arena, 0);
        // Stands the robot 0.2 to the side of the first reviver and 1.2 before it along Z, with no
        // turn.
        Steps.Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X + 0.2f, ArenaPlan.Revivers[0].Z - 1.2f, 0));
        use.OpenTool("APP");
        // Each tool has to be open before its switches can be chosen, so every OpenTool comes just
        // ahead of them.
        use.Choose("DebugInfoSwitchNode/Toggle", "OscilloscopeSwitchNode/Toggle");
        use.OpenTool("Perception");
        use.Click("MarkerSwitchNode/Toggle");
        use.OpenTool("Vrsion");
        use.Choose("VisionMarkerNode/Button", "VisionDebugNode/Toggle");
        use.Tap(Key.F12);
        ViewDebugInfo.Instance!.AddInfo(static () => "State : cockpit\tLink : Wi-Fi");
        // Sends 512 samples of each curve with no frame in between. Yaw repeats about every 188
        // samples (2π × 30), so some 2.7 waves show; pitch repeats about every 75 (2π × 12), which
        // makes nearly 7.
        for (int i = 0; i < 512; i++)
        {
            EventMachine.SendEvent(InnerToolsEventID.ITEventID_Oscillosco, "yaw", 70 * MathF.Sin(i / 30f));
            EventMachine.SendEvent(InnerToolsEventID.ITEventID_Oscillosco, "pitch", 30 * MathF.Cos(i / 12f), 512, new Color(255, 0, 0));
        }
        use.Seconds(0.5f);
    }
}
