using Engine;

namespace Wheelhouse.Control;

/// <summary>Something that reacts to being shot. Its collider is on its own node.</summary>
public abstract class VirtualTargetBase : Component
{
    /// <param name="speed">Metres a second of what hit it.</param>
    /// <param name="shooter">The robot that shot; null when nobody knows.</param>
    public abstract void Hit(float speed, SimulatedRobot? shooter);

    /// <summary>The infrared beam counts as a bead, unless the target knows the difference.</summary>
    public virtual void HitByBeam(SimulatedRobot shooter) => Hit(VirtualBullet.Speed, shooter);

    /// <summary>What takes a shot that has landed here; null when nothing reacts.</summary>
    internal static VirtualTargetBase? Under(Hit hit, SimulatedRobot? shooter)
    {
        var node = hit.Collider.Node;
        if (shooter?.Node.Get<StandIn>() is not null && node.GetInParents<SimulatedRobot>() is not null) return null;
        return node.Get<VirtualTargetBase>() ?? node.GetInParents<StandIn>()?.NearestPlate(hit.Point);
    }
}
