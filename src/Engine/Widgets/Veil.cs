using System.Numerics;

namespace Engine;

/// <summary>A colour that runs into another over a large area with hard edges; quicker to draw than an image.</summary>
public sealed class Veil : Graphic
{
    public Veil() => Hit = false;

    /// <summary>The colour at the lower edge, or at the right one.</summary>
    public Color End { get; set => Set(ref field, value); }

    /// <summary>Runs from left to right instead of downwards.</summary>
    public bool Across { get; set => Set(ref field, value); }

    internal override bool IsBare => true;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size) => shape.Veil(corner, size, Color, End, Across);
}
