using System.Numerics;

namespace Engine;

/// <summary>A colour that covers its node's edges and fades out towards an oval in the middle.</summary>
public sealed class Vignette : Graphic
{
    public Vignette() => Hit = false;

    /// <summary>Up to where it is clear and from where it covers, in parts of the way from the middle to a side.</summary>
    public float Clear { get; set => Set(ref field, value); } = 0.5f;
    public float Solid { get; set => Set(ref field, value); } = 1.4f;

    internal override bool IsBare => true;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size) => shape.Vignette(corner, size, Clear, Solid, Color);
}
