using System.Numerics;

namespace Engine;

public sealed partial class Shape
{
    /// <summary>A character of a line that begins at x; it is drawn at the canvas's scale, on whole pixels with quarter shifts.</summary>
    /// <param name="edge">Draws it bolder by this much all around.</param>
    /// <param name="blur">Lets it fade out over this much more.</param>
    internal void Character(in TextFlow.Mark mark, float x, float baseline, Color color, float edge = 0, float blur = 0)
    {
        if (mark.Character is ' ' or '\u00A0') return;
        float pen = MathF.Round(x * Unit) + mark.X * Unit;
        // Ideographs stand in wide cells: a quarter of a pixel is not seen there, and their pictures are many.
        float shift = mark.Character >= 0x2E80 ? 0 : MathF.Floor((pen - MathF.Floor(pen)) * 4) / 4;
        var rim = edge + blur > 0 ? new Vector2(edge * Unit, 1 + blur * Unit) : default;
        var entry = atlas.Find(mark.Font, mark.Character, mark.Size * Unit, shift, rim);
        if (entry.Width == 0) return;
        var low = new Vector2(MathF.Floor(pen) + entry.Left, MathF.Round(baseline * Unit) + entry.Top - entry.Height);
        Quad(low / Unit, (low + new Vector2(entry.Width, entry.Height)) / Unit, entry.PlaceLow, entry.PlaceHigh, color.Premultiplied);
    }
}
