namespace Engine.Tests;

/// <summary>Fonts whose every character is half as wide as it is high, so that tests can reckon with round numbers.</summary>
public sealed class EvenFonts : IFonts
{
    public string Language { get; set; } = "en";
    public FontMetrics Metrics(Font font) => new(0.75f, 0.25f);
    public float Advance(Font font, int character) => 0.5f;
    public float Kerning(Font font, int left, int right) => 0;
    public int Icon(string name) => 'i';
    public GlyphPicture? Draw(Font font, int character, float size, float shift) => new(0, 1, 1, 1, [255]);
}
