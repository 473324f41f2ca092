using System.Numerics;

namespace Engine;

/// <summary>A soft light, strongest in the middle of its node.</summary>
public sealed class Glow : Graphic
{
    public Glow() => Hit = false;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size) => shape.Glow(corner, size, Color);
}
