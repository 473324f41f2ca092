using System.Numerics;

namespace Engine;

/// <summary>A ring or a part of one, as large as its node allows. Degrees count clockwise from the top.</summary>
public sealed class Arc : Graphic
{
    float start, sweep = 360, value = 1, thickness = 4;

    public Arc() => Hit = false;

    public float Start { get => start; set => Set(ref start, value); }
    public float Sweep { get => sweep; set => Set(ref sweep, value); }

    /// <summary>The part of the sweep that is drawn, 0 to 1.</summary>
    public float Value { get => value; set => Set(ref this.value, Math.Clamp(value, 0, 1)); }

    public float Thickness { get => thickness; set => Set(ref thickness, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size, float unit) =>
        shape.Arc(corner + size / 2, Math.Min(size.X, size.Y) / 2, thickness, start, sweep * value, Color, unit);
}
