using System.Numerics;

namespace Engine;

/// <summary>Two colliders that have begun to touch, told from the side of one of them.</summary>
/// <param name="Collider">The one that is told.</param>
/// <param name="Other">What it touches.</param>
/// <param name="Point">The first point they share.</param>
/// <param name="Velocity">How fast the other one came, seen from this one, just before they met.</param>
public readonly record struct Contact(Collider Collider, Collider Other, Vector3 Point, Vector3 Velocity)
{
    /// <summary>How the other one moved through the world; where it stood still, how it came seen from this one.</summary>
    internal Vector3 Way { get; init; }
}

/// <summary>A component that is told when the collider on its node begins to touch another one: once, until they part.</summary>
public interface ICollide
{
    void Collide(in Contact contact);
}
