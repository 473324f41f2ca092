/*
 * Builds the solver's box shape from Size, its full edge lengths, and routes new sizes through
 * Change.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Engine;

/// <summary>A box round its node.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    private protected override RigidBodyShape Form() => new BoxShape(Size);
}
