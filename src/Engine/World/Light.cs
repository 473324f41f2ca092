using System.Numerics;

namespace Engine;

/// <summary>The light of a place, worked out for each vertex: its own colour × (ambient + key × how much it faces the light).</summary>
/// <param name="Direction">From the body to the light.</param>
/// <param name="Below">Ambient light of what faces down.</param>
/// <param name="Above">Ambient light of what faces up.</param>
/// <param name="Edge">Added where a surface turns away from the eye, so that bodies stand out from the floor.</param>
public readonly record struct Light(Vector3 Direction, Vector3 Key, Vector3 Below, Vector3 Above, Vector3 Edge = default)
{
    /// <summary>Colours as they are.</summary>
    public static Light None { get; } = new(Vector3.UnitY, Vector3.Zero, Vector3.One, Vector3.One);

    /// <summary>A part of this light; the rest is plain colour, so that signs stay readable in the shade.</summary>
    public Light Part(float part) => this with
    {
        Key = Key * part,
        Below = Vector3.Lerp(Vector3.One, Below, part),
        Above = Vector3.Lerp(Vector3.One, Above, part),
    };
}
