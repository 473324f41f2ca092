using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The tightest skin round some points, such as a hull with a pointed bow.</summary>
public sealed class HullCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set => Change(ref field, value); } =
        [Vector3.Zero, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    private protected override RigidBodyShape Form() => new PointCloudShape(Points.Select(point => (JVector)point));
}
