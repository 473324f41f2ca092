/*
 * Supplies a sphere to the solver, rebuilt when its radius is set while attached.
 */
using Jitter2.Collision.Shapes;

namespace Engine;

/// <summary>A ball round its node.</summary>
public sealed class SphereCollider : Collider
{
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    /// <summary>
    /// Not converted here, since ColliderShape's transform scales to solver units.
    /// </summary>
    private protected override RigidBodyShape Form() => new SphereShape(Radius);
}
