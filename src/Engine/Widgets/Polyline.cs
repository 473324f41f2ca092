/*
 * Strokes a path through its points, which each build copies and shifts by the node's corner, so
 * that Points itself stays unchanged.
 */
using System.Numerics;

namespace Engine;

/// <summary>A line through points, counted from the node's lower left corner.</summary>
public sealed class Polyline : Graphic
{
    public Polyline() => Hit = false;

    public Vector2[] Points { get; set => Set(ref field, value); } = [];
    public float Thickness { get; set => Set(ref field, value); } = 3;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (Points.Length < 2) return;
        var points = Array.ConvertAll(Points, point => point + corner);
        // The edge sticks out on both sides: Thickness 3 with Edge 1 makes 5.
        if (Edge > 0) shape.Line(points, Thickness + 2 * Edge, EdgeColor);
        shape.Line(points, Thickness, Color);
    }
}
