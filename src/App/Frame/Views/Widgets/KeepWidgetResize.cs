using Engine;

namespace Wheelhouse.Frame;

/// <summary>Fits its node's height to the content once each time it is shown, and then keeps that size.</summary>
public sealed class KeepWidgetResize : Component
{
    [At(".")] readonly Fit contentSizeFitter = null!;
    float width, height;

    protected override void OnEnable()
    {
        contentSizeFitter.Enabled = contentSizeFitter.Height = true;
        width = Node.Width;
        height = Node.Height;
        Layout.Rebuild(Node);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (Node.Height == height) return;
        height = Node.Height;
        contentSizeFitter.Enabled = false;
        Node.Size = new(width, height);
    }
}
