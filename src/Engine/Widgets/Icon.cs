/*
 * Looks the symbol up in the icon font at each build and draws that one character centred in the
 * node, over an edge if there is one; a lookup that gives 0 draws nothing.
 */
using System.Numerics;

namespace Engine;

/// <summary>A named icon in the middle of its node.</summary>
public sealed class Icon : Graphic, IContent
{
    public Icon() => Hit = false;

    /// <summary>The icon's name in the icon font; without one it takes no room.</summary>
    [Written("icon")]
    public string Symbol
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangedSize();
        }
    } = "";

    public float FontSize { get; set => Set(ref field, value); } = 34;

    /// <summary>
    /// Without a symbol only the width falls to 0; the height stays FontSize.
    /// </summary>
    public float WantedWidth => Symbol.Length > 0 ? FontSize : 0;
    public float WantedHeight(float width) => FontSize;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var fonts = Scene.Platform.Fonts;
        int character = fonts.Icon(Symbol);
        if (character == 0) return;
        var metrics = fonts.Metrics(Font.Icons);
        float width = fonts.Advance(Font.Icons, character) * FontSize;
        // Centres the span from ascent to descent: with 0.8, 0.2 and size 10 the baseline lies 3
        // below the middle.
        float baseline = corner.Y + size.Y / 2 - (metrics.Ascent - metrics.Descent) * FontSize / 2;
        shape.OnPixels = true;
        var mark = new TextFlow.Mark(0, character, Font.Icons, FontSize, null, 0, width);
        float x = corner.X + (size.X - width) / 2;
        if (Edge > 0) shape.Character(mark, x, baseline, EdgeColor, Edge);
        shape.Character(mark, x, baseline, Color);
    }
}
