using System.Numerics;

namespace Engine;

public sealed partial class Shape
{
    /// <summary>A small bar with round ends, sharp on whole pixels as a character is, and as cheap: for scales of many.</summary>
    public void Tick(Vector2 centre, Vector2 size, Color color)
    {
        var entry = atlas.Tick(size * Unit).Entry;
        var middle = Vector2.Round(centre * Unit);
        var half = Vector2.Min(Vector2.Round(size * Unit / 2) + Vector2.One, new(entry.Width / 2));
        Vector2 place = (entry.PlaceLow + entry.PlaceHigh) / 2, reach = (entry.PlaceHigh - entry.PlaceLow) * half / entry.Width;
        OnPixels = true;
        Quad((middle - half) / Unit, (middle + half) / Unit, place - reach, place + reach, color.Premultiplied);
    }

    public void Rectangle(Vector2 corner, Vector2 size, float radius, Color color) => Box(corner, size, radius, new Brush(color));

    /// <summary>One colour running into another, downwards or to the right.</summary>
    internal void Veil(Vector2 corner, Vector2 size, Color start, Color end, bool across)
    {
        int first = Add(new Brush(across ? start : end).At(corner));
        Add(new Brush(end).At(corner + size with { Y = 0 }));
        Add(new Brush(across ? end : start).At(corner + size));
        Add(new Brush(start).At(corner + size with { X = 0 }));
        Join(first, first + 1, first + 2, first, first + 2, first + 3);
    }
}
