using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// The developers' ways in: F12 for the tools, and for the <see cref="LogWindow"/> four quick taps on the lower edge of the screen,
/// left of its middle.
/// </summary>
public sealed class GuiConsole : Component
{
    /// <summary>The sides of the square in pixels.</summary>
    const int Side = 200, Taps = 4;

    const string Tools = "ViewInnerTools";

    int taps;
    double first;

    public static void SwitchTools()
    {
        if (UIViewRoot.Instance is not { } root) return;
        if (root.Node.Find(Tools) is { } open) open.DestroyNow();
        else root.Scene.Open(Tools, root.Node);
    }

    /// <summary>Messages are kept from now on.</summary>
    protected override void OnCreate() => _ = LogPages.It;

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Input.WentDown(Key.F12)) SwitchTools();
        float middle = Scene.Screen.X / 2;
        if (Scene.Input.PointerDown is not { Y: < Side } place || place.X < middle - Side || place.X >= middle) return;
        if (UIViewRoot.Instance is not { } root || root.Node.Find(nameof(LogWindow)) is not null) return;
        if (Scene.Time - first >= 1) taps = 0;
        if (taps++ == 0) first = Scene.Time;
        if (taps < Taps) return;
        taps = 0;
        Scene.Open(nameof(LogWindow), root.Node);
    }
}
