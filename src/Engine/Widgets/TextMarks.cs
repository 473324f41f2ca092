using System.Numerics;

namespace Engine;

/// <summary>The caret of a text field and what is selected in it.</summary>
public sealed class TextMarks : Graphic
{
    Vector2 caret, anchor;
    float line;
    bool caretShown;
    Color selection = Color.Clear;

    public TextMarks() => Hit = false;

    public Color Selection { get => selection; set => Set(ref selection, value); }

    /// <summary>Places count from the node's pivot; the caret's place is its lower end.</summary>
    internal void Show(Vector2 caret, float height, bool shown, Vector2 from)
    {
        Set(ref this.caret, caret);
        Set(ref caretShown, shown);
        Set(ref anchor, from);
        Set(ref line, height);
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var (first, last) = anchor.Y > caret.Y || anchor.Y == caret.Y && anchor.X < caret.X ? (anchor, caret) : (caret, anchor);
        int below = line > 0 ? (int)MathF.Round((first.Y - last.Y) / line) : 0;
        for (int i = 0; i <= below; i++)
        {
            float left = i == 0 ? first.X : corner.X, right = i == below ? last.X : corner.X + size.X;
            shape.Box(new(left, first.Y - i * line), new(right - left, line), 4, new(selection));
        }
        if (caretShown) shape.Box(caret, new(3, line), 0, new(Color));
    }
}
