using System.Numerics;

namespace Engine;

/// <summary>A line through points, counted from the node's lower left corner.</summary>
public sealed class Polyline : Graphic
{
    Vector2[] points = [];
    float thickness = 3;

    public Polyline() => Hit = false;

    public Vector2[] Points { get => points; set => Set(ref points, value); }
    public float Thickness { get => thickness; set => Set(ref thickness, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size, float unit)
    {
        if (points.Length < 2) return;
        shape.Line(Array.ConvertAll(points, point => point + corner), thickness, Color, unit);
    }
}
