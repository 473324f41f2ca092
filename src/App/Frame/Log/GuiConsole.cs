using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// The developers' ways in: F12 for the tools, and for the <see cref="LogWindow"/> four quick taps on the lower edge of the screen,
/// left of its middle.
/// </summary>
public sealed class GuiConsole : SceneSingleton<GuiConsole>
{
    const string Tools = "ViewInnerTools";

    readonly TapGesture gesture = new(-TapGesture.Side);
    Node? window;

    /// <summary>Whether the log's window is open.</summary>
    public bool Visible
    {
        get => window is { Destroyed: false };
        set
        {
            if (!value) window?.Destroy();
            else if (!Visible && UIViewRoot.Instance is { } root) window = Scene.Open(nameof(LogWindow), root.Node);
        }
    }

    public static void SwitchTools()
    {
        if (UIViewRoot.Instance is not { } root) return;
        if (root.Node.Find(Tools) is { } open) open.DestroyNow();
        else root.Scene.Open(Tools, root.Node);
    }

    /// <summary>Has messages kept from now on.</summary>
    protected override void OnCreate() => _ = LogPages.It;

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Input.WentDown(Key.F12)) SwitchTools();
        if (!Visible && gesture.Update(Scene)) Visible = true;
    }
}
