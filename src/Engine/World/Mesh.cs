using System.Numerics;

namespace Engine;

/// <summary>
/// A body as plain data. Corners are shared only where the surface is smooth; a triangle a, b, c is wound so that
/// (b − a) × (c − a) points outward. Colours are display values.
/// </summary>
/// <param name="Shade">How much light reaches each corner past the parts around it, 0 to 1.</param>
public sealed record Mesh(Vector3[] Positions, Vector3[] Normals, Vector3[] Colors, float[] Shade, int[] Indices)
{
    /// <summary>The same body in other colours, each made from the old one and its place; everything else is shared.</summary>
    public Mesh Paint(Func<Vector3, Vector3, Vector3> paint) => this with { Colors = [.. Colors.Zip(Positions, paint)] };
}
