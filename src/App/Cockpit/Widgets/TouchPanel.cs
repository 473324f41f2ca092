using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Tells where its area is pressed.</summary>
public sealed class TouchPanel : Component, IPress
{
    /// <summary>With the place in pixels of the screen.</summary>
    public event Action<Vector2>? OnTouch;

    public void PointerDown(PointerEvent e) => OnTouch?.Invoke(e.Position);

    public void PointerUp(PointerEvent e) { }
}
