using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>A row of parts that empty from the right. What is lost stays to be seen as dark glass.</summary>
public sealed class HealthBar : Graphic
{
    const int Parts = 12;
    const float Gap = 4, Radius = 4, Line = 1.5f;

    public HealthBar() => Hit = false;

    /// <summary>The part of the bar that is filled, from 0 to 1.</summary>
    public float Value { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public Color Empty { get; set => Set(ref field, value); }
    public Color EmptyLine { get; set => Set(ref field, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var part = size with { X = (size.X + Gap) / Parts - Gap };
        for (int i = 0; i < Parts; i++, corner.X += part.X + Gap)
        {
            float left = Math.Clamp(Value * Parts - i, 0, 1);
            var filled = part with { X = part.X * left };
            if (left < 1)
            {
                shape.Rectangle(corner, part, Radius, Empty);
                shape.Outline(corner, part, Radius, Line, EmptyLine);
            }
            if (left == 0) continue;
            shape.Rectangle(corner - new Vector2(Edge), filled + new Vector2(2 * Edge), Radius + Edge, EdgeColor);
            shape.Rectangle(corner, filled, Radius, Color);
        }
    }
}
