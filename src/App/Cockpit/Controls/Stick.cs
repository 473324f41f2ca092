using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>One of the cockpit's two sticks. Its node is the area for fingers; it tells the fire control of each of them.</summary>
/// <param name="touched">The event by which it does.</param>
public abstract class Stick(ElementEventID touched) : Component, IPress
{
    protected InputDevice Device { get; private set; } = null!;

    /// <summary>How it stands in this frame, to the right and up.</summary>
    public Vector2 Delta { get; protected set; }

    /// <summary>Whether somebody works it.</summary>
    public bool IsTouch { get; protected set; }

    /// <summary>Pixels for each unit of the canvas.</summary>
    protected float Unit => Node.Canvas!.Unit;

    public void PointerDown(PointerEvent e)
    {
        Device.Read();   // the first finger changes the device, and must not be let go for that
        Take(e);
        ElementEvents.Touch(touched, true, e.Position);
    }

    public void PointerUp(PointerEvent e)
    {
        LetGo(e);
        ElementEvents.Touch(touched, false, e.Position);
    }

    /// <summary>A finger comes. Its event goes on telling where it is.</summary>
    protected abstract void Take(PointerEvent finger);
    protected abstract void LetGo(PointerEvent finger);

    /// <summary>Back to the middle, whatever holds it.</summary>
    protected virtual void Release() => (Delta, IsTouch) = (default, false);

    protected override void OnCreate()
    {
        Device = InputDevice.Instance!;
        Device.Released += Release;
    }

    protected override void OnDisable() => Release();

    protected override void OnDestroy() => Device.Released -= Release;
}
