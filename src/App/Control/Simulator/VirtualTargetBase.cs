using Engine;

namespace Wheelhouse.Control;

/// <summary>Something that minds being shot. Its collider is on its own node.</summary>
public abstract class VirtualTargetBase : Component
{
    /// <param name="speed">Metres a second of what hit it.</param>
    /// <param name="shooter">The robot that shot; null when nobody knows.</param>
    public abstract void Hit(float speed, SimulatedRobot? shooter);
}
