using System.Numerics;

namespace Engine;

/// <summary>A named icon in the middle of its node.</summary>
public sealed class Icon : Graphic, IContent
{
    string symbol = "";
    float size = 34;

    public Icon() => Hit = false;

    /// <summary>Its name in the icon font; without one the icon takes no room.</summary>
    [Written("icon")]
    public string Symbol { get => symbol; set => Set(ref symbol, value); }

    public float FontSize { get => size; set => Set(ref size, value); }

    public float WantedWidth => symbol.Length > 0 ? size : 0;
    public float WantedHeight(float width) => size;

    protected override void Changed()
    {
        base.Changed();
        if (Node is not null) Layout.Changed(Node);
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 box, float unit)
    {
        var fonts = Scene.Platform.Fonts;
        int character = fonts.Icon(symbol);
        if (character == 0) return;
        var metrics = fonts.Metrics(Font.Icons);
        float width = fonts.Advance(Font.Icons, character) * size;
        float baseline = corner.Y + box.Y / 2 - (metrics.Ascent - metrics.Descent) * size / 2;
        shape.OnPixels = true;
        shape.Character(Scene.Atlas, new(0, character, Font.Icons, size, null, 0, width), corner.X + (box.X - width) / 2, baseline, Color, unit);
    }
}
