using System.Numerics;

namespace Engine;

/// <summary>
/// What fills a rectangle: one colour, a colour running down to another, or a part of a texture. Places run from lower left to upper right.
/// </summary>
readonly record struct Brush(Color Top, Color Bottom, Vector2 Corner, Vector2 Size)
{
    public Brush(Color color) : this(color, color, default, Vector2.One) { }

    public Vector2 PlaceLow { get; init; }
    public Vector2 PlaceHigh { get; init; }

    public Vertex At(Vector2 point, float opacity = 1)
    {
        var part = (point - Corner) / Size;
        var color = Top == Bottom ? Top : Color.Mix(Bottom, Top, part.Y);
        return new(new(point, 0), color.Fade(opacity).Premultiplied, PlaceLow + part * (PlaceHigh - PlaceLow));
    }
}
