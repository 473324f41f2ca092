using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Where a template puts an element: x, y, w and h as one reads them off the drawing, counted from the parent's upper left corner, and
/// the edges it hangs on when the parent turns out larger: left, center, right or wide; top, middle, bottom or tall.
/// Without a width it runs from x to the same distance from the other side, and stretches; the same holds for the height.
/// </summary>
readonly record struct Placement(float? X, float? Y, float? Width, float? Height, string Anchor)
{
    public static bool Reads(string name) => name is "x" or "y" or "w" or "h" or "anchor";

    public Placement With(string name, string text) => name switch
    {
        "x" => this with { X = Number(text) },
        "y" => this with { Y = Number(text) },
        "w" => this with { Width = Number(text) },
        "h" => this with { Height = Number(text) },
        _ => this with { Anchor = text },
    };

    /// <summary>Places the node in a parent drawn at a size, and says at what size the node itself was drawn.</summary>
    public Vector2 Apply(Node node, Vector2 parent)
    {
        foreach (string word in Words)
        {
            if (word is not ("left" or "center" or "right" or "wide" or "top" or "middle" or "bottom" or "tall"))
                throw new FormatException($"\"{word}\" is no edge to hang on");
        }
        var (minX, maxX, posX, sizeX, width) = Axis(X, Width, parent.X, node.Pivot.X, "left", "center", "right", "wide");
        var (minY, maxY, posY, sizeY, height) = Axis(Y, Height, parent.Y, 1 - node.Pivot.Y, "top", "middle", "bottom", "tall");
        node.AnchorMin = new(minX, 1 - maxY);
        node.AnchorMax = new(maxX, 1 - minY);
        node.SizeDelta = new(sizeX, sizeY);
        node.Pos = new(posX, -posY);
        return new(width, height);
    }

    string[] Words => Anchor?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    (float Min, float Max, float Pos, float Size, float Drawn) Axis(
        float? at, float? size, float parent, float pivot, string near, string middle, string far, string both)
    {
        string? side = Array.Find(Words, word => word == near || word == middle || word == far || word == both);
        side ??= size is null ? both : near;
        float drawn = size ?? parent - 2 * (at ?? 0);
        float start = at ?? 0;
        if (at is null && side == middle) start = (parent - drawn) / 2;
        else if (at is null && side == far) start = parent - drawn;
        if (side == both) return (0, 1, start + pivot * (drawn - parent), drawn - parent, drawn);
        float anchor = side == near ? 0
            : side == middle ? 0.5f
            : 1;
        return (anchor, anchor, start + pivot * drawn - anchor * parent, drawn, drawn);
    }

    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
}
