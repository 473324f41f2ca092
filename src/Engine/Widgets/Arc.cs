using System.Numerics;

namespace Engine;

/// <summary>A ring or a part of one, as large as its node allows. Degrees count clockwise from the top.</summary>
public sealed class Arc : Graphic
{
    public Arc() => Hit = false;

    public float Start { get; set => Set(ref field, value); }
    public float Sweep { get; set => Set(ref field, value); } = 360;

    /// <summary>The part of the sweep that is drawn, 0 to 1.</summary>
    public float Value { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public float Thickness { get; set => Set(ref field, value); } = 4;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        float radius = Math.Min(size.X, size.Y) / 2;
        if (Edge > 0) shape.Arc(corner + size / 2, radius + Edge, Thickness + 2 * Edge, Start, Sweep * Value, EdgeColor);
        shape.Arc(corner + size / 2, radius, Thickness, Start, Sweep * Value, Color);
    }
}
