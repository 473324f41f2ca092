using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A text broken into lines: where each character stands. Lengths are units, lines count from the top.</summary>
sealed class TextFlow
{
    const float DigitCell = 0.62f;
    const int Ellipsis = '…';

    /// <param name="Index">The character's place in the text.</param>
    /// <param name="X">From the line's start.</param>
    public record struct Mark(int Index, int Character, Font Font, float Size, Color? Color, float X, float Advance);

    public readonly record struct Line(int First, int Count, float Width);

    readonly List<Mark> marks = [];
    readonly List<Line> lines = [];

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
        int first = 0, lastBreak = -1;
        float start = 0;
        for (int i = 0; i < marks.Count; i++)
        {
            var mark = marks[i];
            if (mark.Character == '\n')
            {
                End(first, i, start);
                (first, lastBreak) = (i + 1, -1);
                start = mark.X;
                continue;
            }
            // A space may hang over the edge.
            if (style.Wrap && mark.Character != ' ' && mark.X + mark.Advance - start > width + 0.01f && i > first)
            {
                int next = lastBreak > first ? lastBreak : i;
                End(first, next, start);
                (first, lastBreak) = (next, -1);
                start = marks[first].X;
                i = next;
            }
            if (MayBreakAfter(i)) lastBreak = i + 1;
        }
        End(first, marks.Count, start);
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

    void End(int first, int end, float start)
    {
        var line = CollectionsMarshal.AsSpan(marks)[first..end];
        float width = 0;
        foreach (ref var mark in line)
        {
            mark.X -= start;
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

    /// <summary>Lines break after spaces and hyphens, and between Chinese or Japanese characters unless punctuation forbids it.</summary>
    bool MayBreakAfter(int i)
    {
        int character = marks[i].Character;
        if (character is ' ' or '-' or '\u200B') return true;
        int next = i + 1 < marks.Count ? marks[i + 1].Character : ' ';
        return (IsIdeograph(character) || IsIdeograph(next)) && !Opens(character) && !Closes(next) && next is not (' ' or '\u00A0');
    }

    static bool IsIdeograph(int c) => c is >= 0x2E80 and < 0xAC00 or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;
    static bool Opens(int c) => "（「『【《〈“‘([".Contains((char)c);
    static bool Closes(int c) => "、。，．・：；？！）」』】》〉”’ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ,.:;?!)]%".Contains((char)c);
}
