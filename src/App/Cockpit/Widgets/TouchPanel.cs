using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Tells where its area is pressed.</summary>
public sealed class TouchPanel : Component, IPress
{
    /// <param name="place">In pixels of the screen.</param>
    public delegate void TouchEvent(Vector2 place);

    public event TouchEvent? OnTouch;

    public void PointerDown(PointerEvent e) => OnTouch?.Invoke(e.Position);

    public void PointerUp(PointerEvent e) { }
}
