using Engine;
using Wheelhouse.Control;
using Wheelhouse.Lab.Views;

namespace Wheelhouse.Lab.Web;

/// <summary>Has the simulated robot draw its path, for a page that sends its program step by step.</summary>
public sealed class VisualToolsAbstraction : VirtualMessageAbstraction
{
    Node? Pen => (Robot as UnRealController)?.GetVirtualRobot()?.Node;

    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        if (Pen is not { } pen) return;
        if (message.Path == "startDraw") PathDrawer.Instance?.StartDrawPath(pen);
        else if (message.Path == "stopDraw") Stop();
        else if (message.Path == "setDrawColor") PathDrawer.Instance?.SetColorRGB(pen, ColorOf(message).Rgb);
    }

    public override void Stop()
    {
        if (Pen is { } pen) PathDrawer.Instance?.StopDrawPath(pen);
    }
}
