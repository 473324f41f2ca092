using System.Numerics;
using Engine;

namespace Wheelhouse.Virtual;

/// <summary>What the robot's vision can recognise.</summary>
[Flags]
public enum ThingKind { Marker = 1, Person = 2, Robot = 4 }

/// <summary>Something in the world that the robot may see: a box with a kind and an id.</summary>
/// <param name="Place">The box's centre and how it is turned, without scale.</param>
/// <param name="Owner">Colliders on this node and below it don't hide the thing.</param>
public readonly record struct Thing(ThingKind Kind, int Id, Matrix4x4 Place, Vector3 Size, Node Owner)
{
    public Vector3 Center => Place.Translation;

    /// <summary>A point of the box, each way from -1 to 1.</summary>
    public Vector3 Point(float x, float y, float z) => Vector3.Transform(new Vector3(x, y, z) * Size / 2, Place);
}
