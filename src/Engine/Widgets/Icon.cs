using System.Numerics;

namespace Engine;

/// <summary>A named icon in the middle of its node.</summary>
public sealed class Icon : Graphic, IContent
{
    string name = "";
    float size = 34;

    public Icon() => Hit = false;

    public string Name { get => name; set => Set(ref name, value); }
    public float FontSize { get => size; set => Set(ref size, value); }

    public float WantedWidth => size;
    public float WantedHeight(float width) => size;

    protected override void Build(Shape shape, Vector2 corner, Vector2 box, float unit)
    {
        var fonts = Scene.Platform.Fonts;
        int character = fonts.Icon(name);
        if (character == 0) return;
        var metrics = fonts.Metrics(Font.Icons);
        float width = fonts.Advance(Font.Icons, character) * size;
        float baseline = corner.Y + box.Y / 2 - (metrics.Ascent - metrics.Descent) * size / 2;
        shape.OnPixels = true;
        shape.Character(Scene.Atlas, new(0, character, Font.Icons, size, null, 0, width), corner.X + (box.X - width) / 2, baseline, Color, unit);
    }
}
