using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A ramp that fills the lower half of a box round its node and rises toward the front.</summary>
public sealed class WedgeCollider : Collider
{
    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    private protected override RigidBodyShape Form()
    {
        var (x, y, z) = (Size.X / 2, Size.Y / 2, Size.Z / 2);
        return new PointCloudShape(
            (ReadOnlySpan<JVector>)[new(-x, -y, -z), new(x, -y, -z), new(-x, -y, z), new(x, -y, z), new(-x, y, z), new(x, y, z)]);
    }
}
