using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The developers' tools: a tab for each page. F12 opens and closes it, over whatever is shown and in every state.</summary>
public sealed class ViewInnerTools : UIView
{
    /// <summary>The pages' templates, in the order of their tabs.</summary>
    public static IReadOnlyList<string> PageNames { get; } =
    [
        "ViewAPP", "ViewUpgradeTestTool", "ViewLab", "ViewRGBLight", "ViewAudioRecord", "ViewCamera", "ViewChassis", "ViewGimbal",
        "ViewGun", "ViewJudge", "ViewPCControl", "ViewPandect", "ViewPerception", "ViewVrsion", "ViewVTLDebug", "ViewChipTz8",
        "ViewLANBroadcaster", "ViewSDR", "ViewWiFi",
    ];

    [At("RightBar")] readonly ScrollRect scroll = null!;
    [At("RightBar/Content")] readonly Node pages = null!;
    [At("MenuScrollView/Viewport/Content")] readonly ToggleGroup tabs = null!;

    /// <summary>A covered cockpit would lock itself: switch wheels and blaster off, and stream zeros between a page's commands.</summary>
    public override bool IsSeeThrough => true;

    protected override void OnCreate()
    {
        HoldCockpit(true);
        AtEnd(static () => HoldCockpit(false));
        StandaloneControl.Instance?.SuspendFor(this);
        foreach (string name in PageNames) AddPage(name);
        tabs.Index = 0;
        Scene.Focus.Set(tabs.Node.GetAll<Toggle>().First());
    }

    /// <summary>Stays above every view and overlay but those that are foremost, such as toasts.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        var views = Node.Parent!.Children;
        for (int i = Node.SiblingIndex + 1; i < views.Count; i++)
            if (views[i].Get<UIView>() is not null && views[i].Get<KeepOnTop>() is not { Foremost: true }) Node.Get<KeepOnTop>()!.Raise();
    }

    static void HoldCockpit(bool held)
    {
        ControllerFactory.GetControl(ConnectMode.Real)?.IgnoresControls = held;
        ControllerFactory.GetControl(ConnectMode.UnReal)?.IgnoresControls = held;
    }

    void AddPage(string name)
    {
        var page = Scene.Open(name, pages);
        page.Active = false;
        var tab = Scene.Open("ToolTab", tabs.Node);
        tab.Name = name["View".Length..];
        tab.Get<Text>("Label").Value = page.Get<UITool>()!.GetName();
        tab.Get<Toggle>()!.Changed += on =>
        {
            page.Active = on;
            scroll.Offset = default;
        };
    }

    void OnClose() => Node.Destroy();
}
