using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A text broken into lines: where each character stands. Lengths are units, lines count from the top.</summary>
sealed partial class TextFlow
{
    const float DigitCell = 0.62f;
    const int Ellipsis = '…';

    /// <param name="Index">The character's place in the text.</param>
    /// <param name="X">From the line's start.</param>
    public record struct Mark(int Index, int Character, Font Font, float Size, Color? Color, float X, float Advance);

    public readonly record struct Line(int First, int Count, float Width);

    readonly List<Mark> marks = [];
    readonly List<Line> lines = [];

    /// <summary>Whether no line had to end within a phrase.</summary>
    public bool KeepsPhrases { get; private set; }

    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(lines);
    public ReadOnlySpan<Mark> Marks(Line line) => CollectionsMarshal.AsSpan(marks).Slice(line.First, line.Count);

    /// <summary>Where in the text a line begins, also an empty one; null at the text's end.</summary>
    public int? Start(Line line) => line.First < marks.Count ? marks[line.First].Index : null;

    public float Width
    {
        get
        {
            float widest = 0;
            foreach (var line in lines) widest = Math.Max(widest, line.Width);
            return widest;
        }
    }

    /// <summary>
    /// Breaks the text into lines no wider than the width; what doesn't fit in the height ends in an ellipsis, if it may.
    /// </summary>
    public void Arrange(IFonts fonts, string text, TextStyle style, float width, float height)
    {
        Read(fonts, text, style);
        lines.Clear();
        KeepsPhrases = true;
        int first = 0;
        for (int i = 0; i <= marks.Count; i++)
        {
            if (i < marks.Count && marks[i].Character != '\n') continue;
            if (style.Wrap) Wrap(first, i, width, style.Indents ? Indent(first, i) : 0);
            else End(first, i);
            first = i + 1;
        }
        if (style.Ellipsis) Shorten(fonts, style, width, height);
    }

    void Read(IFonts fonts, string text, TextStyle style)
    {
        marks.Clear();
        float x = 0;
        var reader = new RichText(text, style);
        while (reader.Next())
        {
            int character = reader.Character;
            float advance = character == '\n' ? 0
                : (style.Digits && character is >= '0' and <= '9' ? DigitCell : fonts.Advance(reader.Font, character)) * reader.Size;
            // Only large texts show the difference.
            if (reader.Font == Font.Display && marks.Count > 0)
                x += fonts.Kerning(Font.Display, marks[^1].Character, character) * reader.Size;
            marks.Add(new(reader.Index, character, reader.Font, reader.Size, reader.Color, x, advance));
            x += advance;
        }
    }

    void End(int first, int end, float indent = 0)
    {
        var line = CollectionsMarshal.AsSpan(marks)[first..end];
        float start = line.IsEmpty ? 0 : line[0].X, width = 0;
        foreach (ref var mark in line)
        {
            mark.X += indent - start;
            if (mark.Character != ' ') width = mark.X + mark.Advance;
        }
        lines.Add(new(first, end - first, width));
    }

    void Shorten(IFonts fonts, TextStyle style, float width, float height)
    {
        int fitting = Math.Max(1, (int)((height + 0.5f) / (style.Size * style.Line)));
        bool cut = lines.Count > fitting;
        if (cut) lines.RemoveRange(fitting, lines.Count - fitting);
        var last = lines[^1];
        if (!cut && last.Width <= width + 0.5f) return;
        float dots = fonts.Advance(style.Font, Ellipsis) * style.Size;
        int count = last.Count;
        while (count > 0 && marks[last.First + count - 1] is var mark && (mark.X + mark.Advance + dots > width || mark.Character == ' '))
            count--;
        marks.RemoveRange(last.First + count, marks.Count - last.First - count);
        float end = count > 0 ? marks[^1].X + marks[^1].Advance : 0;
        marks.Add(new(count > 0 ? marks[^1].Index + 1 : 0, Ellipsis, style.Font, style.Size, null, end, dots));
        lines[^1] = new(last.First, count + 1, end + dots);
    }
}
