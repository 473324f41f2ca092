using System.Numerics;

namespace Engine;

/// <summary>A shadow or glow under a rectangle: how far down, how soft, and its colour.</summary>
public readonly record struct Shadow(float Down, float Blur, Color Color);

/// <summary>A rectangle: filled with a colour or a gradient, rounded, outlined, with a shadow, or showing a picture.</summary>
public sealed class Image : Graphic, IContent
{
    Color? bottom;
    float radius, outline;
    Color outlineColor = Color.Clear;
    Shadow shadow;
    ITexture? texture;
    bool keepAspect;
    float fill = 1;

    /// <summary>The colour at the lower edge, where it is not the same as at the upper one.</summary>
    public Color? Bottom { get => bottom; set => Set(ref bottom, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>The width of the line along the inside of the edge.</summary>
    public float Outline { get => outline; set => Set(ref outline, value); }

    public Color OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }
    public Shadow Shadow { get => shadow; set => Set(ref shadow, value); }

    /// <summary>A picture in place of the colour, which then tints it; it has neither outline nor shadow.</summary>
    public ITexture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>Covers the rectangle without stretching the picture; what sticks out is cut off.</summary>
    public bool KeepAspect { get => keepAspect; set => Set(ref keepAspect, value); }

    /// <summary>How much of the width is shown, from the left.</summary>
    public float Fill { get => fill; set => Set(ref fill, Math.Clamp(value, 0, 1)); }

    public ILook? Look { get; set; }

    public float WantedWidth => texture?.Width ?? 0;
    public float WantedHeight(float width) => texture?.Height ?? 0;

    internal override ITexture? OwnTexture => texture;
    internal override ILook? OwnLook => Look;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size, float unit)
    {
        size.X *= fill;
        if (texture is not null)
        {
            var (low, high) = Part(size);
            shape.Box(corner, size, radius, new(Color, Color, corner, size) { PlaceLow = low, PlaceHigh = high }, unit);
            return;
        }
        if (shadow.Blur > 0)
            shape.Shadow(corner - new Vector2(0, shadow.Down), size, radius, shadow.Blur, shadow.Color, unit, hollow: Color.A == 255);
        if (Color.A > 0) shape.Box(corner, size, radius, new(Color, bottom ?? Color, corner, size), unit);
        if (outline > 0) shape.Outline(corner, size, radius, outline, outlineColor, unit);
    }

    /// <summary>The part of the texture that shows.</summary>
    (Vector2 Low, Vector2 High) Part(Vector2 size)
    {
        var part = Vector2.One;
        if (keepAspect)
        {
            float wider = texture!.Width * size.Y / (texture.Height * size.X);
            part = wider > 1 ? new(1 / wider, 1) : new(1, wider);
        }
        var margin = (Vector2.One - part) / 2;
        return (new(margin.X, 1 - margin.Y), new(1 - margin.X, margin.Y));
    }
}
