using System.Numerics;

namespace Engine;

/// <summary>
/// A finger or the mouse, as widgets see it. One object serves a pointer as long as it lasts; positions are pixels from the lower left.
/// </summary>
public sealed class PointerEvent
{
    public int Id { get; internal init; }
    public Vector2 Position { get; internal set; }
    public float Pressure { get; internal set; }

    /// <summary>How many presses came in a row: 2 for the second press of a double click, 3 for the one after it.</summary>
    public int Clicks { get; internal init; }

    /// <summary>The movement since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where the pointer went down.</summary>
    public Vector2 Start { get; internal set; }

    /// <summary>The topmost node under it.</summary>
    public Node? Over { get; internal set; }

    internal Component? Pressed { get; set; }
    internal Component? Dragged { get; set; }
    internal bool Dragging { get; set; }

    /// <summary>The frame in which it becomes a long press; null once it has moved away.</summary>
    internal long? LongPressFrame { get; set; }
}

/// <summary>Takes presses; the release comes here too, wherever the pointer is then.</summary>
public interface IPress
{
    void PointerDown(PointerEvent e);
    void PointerUp(PointerEvent e);
}

/// <summary>Takes a press and release over the same node.</summary>
public interface IClick
{
    void Click(PointerEvent e);
}

/// <summary>Takes a press that rests for half a second.</summary>
public interface ILongPress
{
    /// <summary>Takes a long press. True uses it up, so that its release is no click.</summary>
    bool LongPress();
}

/// <summary>Takes a pressed pointer that moves.</summary>
public interface IDrag
{
    void DragBegin(PointerEvent e);
    void Drag(PointerEvent e);
    void DragEnd(PointerEvent e);
}

/// <summary>Told when the mouse comes and goes.</summary>
public interface IHover
{
    void HoverBegin();
    void HoverEnd();
}

/// <summary>Takes turns of the mouse wheel, in notches.</summary>
public interface IScroll
{
    void Scroll(Vector2 notches);
}
