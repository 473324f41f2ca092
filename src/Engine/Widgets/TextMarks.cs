using System.Numerics;

namespace Engine;

/// <summary>The caret of a text field and what is selected in it.</summary>
public sealed class TextMarks : Graphic
{
    Vector2 caret, low, high;
    bool caretShown;
    Color selection = Color.Clear;

    public TextMarks() => Hit = false;

    public Color Selection { get => selection; set => Set(ref selection, value); }

    /// <summary>Places count from the node's pivot; the caret's place is its lower end.</summary>
    internal void Show(Vector2 caret, float height, bool shown, Vector2 from)
    {
        Set(ref this.caret, caret);
        Set(ref caretShown, shown);
        Set(ref low, Vector2.Min(caret, from));
        Set(ref high, Vector2.Max(caret, from) + new Vector2(0, height));
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (high.X > low.X) shape.Box(low, high - low, 4, new(selection));
        if (caretShown) shape.Box(caret, new(3, high.Y - low.Y), 0, new(Color));
    }
}
