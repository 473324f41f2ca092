namespace Engine;

/// <summary>
/// Lets a pointer drag the bar of the scroll view above it: the child "Thumb" follows the pointer, and jumps to a press beside it.
/// </summary>
public sealed class ScrollBar : Component, IPress, IDrag
{
    [At("Thumb")] readonly Node thumb = null!;

    /// <summary>How far below the thumb's upper end it is held.</summary>
    float grip;

    public void PointerDown(PointerEvent e)
    {
        grip = FromTop(thumb, e);
        if (grip < 0 || grip > thumb.Height) grip = thumb.Height / 2;
        Drag(e);
    }

    public void Drag(PointerEvent e)
    {
        if (Node.GetInParents<ScrollRect>() is not { } view || Node.Height <= thumb.Height) return;
        view.Velocity = default;
        view.Offset = view.Offset with { Y = view.Furthest.Y * (FromTop(Node, e) - grip) / (Node.Height - thumb.Height) };
    }

    public void PointerUp(PointerEvent e) { }
    public void DragBegin(PointerEvent e) { }
    public void DragEnd(PointerEvent e) { }

    static float FromTop(Node node, PointerEvent e) => node.Corner.Y + node.Height - node.ToLocal(e.Position).Y;
}
