/*
 * Converts between character indices and points for a caret. Both directions lay the text out anew
 * through Arranged, since measuring uses the same flow and can leave another text or width in it;
 * Left and First then read that layout, so they must come after it.
 */
using System.Numerics;

namespace Engine;

public sealed partial class Text
{
    /// <summary>The lower end of a caret before a character, from the node's pivot, and the line's height.</summary>
    public (Vector2 Place, float Height) CaretAt(int index)
    {
        var (top, line) = Arranged();
        int last = flow.Lines.Length - 1;
        for (int i = 0; i <= last; i++)
        {
            float bottom = top - (i + 1) * line, end = Left(i);
            foreach (var mark in flow.Marks(flow.Lines[i]))
            {
                if (mark.Index >= index) return (new(Left(i) + mark.X, bottom), line);
                end = Left(i) + mark.X + mark.Advance;
            }
            // No mark on this line reaches the index, so the caret stands after the last one,
            // unless the next line starts at or before the index.
            bool breaksHere = i == last || First(i + 1) > index;
            if (breaksHere) return (new(end, bottom), line);
        }
        return (new(Left(0), top - line), line);
    }

    /// <summary>The place in the text nearest to a point, counted from the node's pivot.</summary>
    public int IndexAt(Vector2 point)
    {
        var (top, line) = Arranged();
        int i = Math.Clamp((int)((top - point.Y) / line), 0, flow.Lines.Length - 1);
        foreach (var mark in flow.Marks(flow.Lines[i]))
            if (point.X < Left(i) + mark.X + mark.Advance / 2) return mark.Index;
        // Beyond a line's last mark, one less than the next start keeps the caret on this line: if
        // the next line starts at 3, the result is 2.
        return i == flow.Lines.Length - 1 ? value.Length : Math.Max(0, First(i + 1) - 1);
    }

    float Left(int line) => Node.Corner.X + Start(flow.Lines[line], Node.Width);

    int First(int line) => flow.Start(flow.Lines[line]) ?? value.Length;

    (float Top, float Line) Arranged()
    {
        var size = Node.Size;
        var fitting = Arrange(size);
        return (Node.Corner.Y + Top(fitting, size.Y), fitting.Size * fitting.Line);
    }
}
