using System.Globalization;

namespace Engine.Fonts;

/// <summary>The fonts in a folder, each opened when a text first needs it. A missing one is reported once, and texts do without.</summary>
/// <param name="report">Hears what is missing.</param>
/// <param name="folder">Where the fonts lie; the build puts them into "Fonts" beside the program.</param>
public sealed class FontFolder(Action<string> report, string? folder = null) : IFonts
{
    /// <summary>Widths are kept in pages of 1024 characters, made as they are needed.</summary>
    const int PageBits = 10, PageSize = 1 << PageBits, Pages = 0x110000 >> PageBits;

    /// <summary>The font files, in the order of <see cref="Font"/>.</summary>
    static readonly string[] files =
    [
        "Inter-Regular.otf", "Inter-Medium.otf", "Inter-SemiBold.otf", "Inter-Bold.otf", "InterDisplay-SemiBold.otf",
        "materialdesignicons-webfont.ttf", "DejaVuSansMono.ttf",
    ];

    readonly string folder = folder ?? Path.Combine(AppContext.BaseDirectory, "Fonts");
    readonly Dictionary<(string File, int Index), Face?> faces = [];
    readonly HashSet<string> reported = [];
    readonly float[]?[] widths = new float[files.Length * Pages][];
    Dictionary<string, int>? icons;

    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Array.Clear(widths);
        }
    } = "";

    public FontMetrics Metrics(Font font) => (Own(font) ?? Asian(font))?.Metrics ?? new(1, 0.25f);

    public float Advance(Font font, int character)
    {
        float[] page = widths[(int)font * Pages + (character >> PageBits)] ??= new float[PageSize];
        ref float width = ref page[character & (PageSize - 1)];
        if (width == 0) width = Find(font, character) is ({ } face, var glyph) ? face.Advance(glyph) : 0;
        return width;
    }

    public float Kerning(Font font, int left, int right) =>
        Own(font) is { } face && face.Glyph(left) is > 0 and var first && face.Glyph(right) is > 0 and var second
            ? face.Kerning(first, second) : 0;

    public int Icon(string name) => (icons ??= Own(Font.Icons)?.Names() ?? []).GetValueOrDefault(name);

    public GlyphPicture? Draw(Font font, int character, float size, float shift)
    {
        var (face, glyph) = Find(font, character);
        return face?.Draw(glyph, size, shift);
    }

    /// <summary>The font that draws a character. Where no font has it, the font's own sign for that stands in.</summary>
    (Face? Face, int Glyph) Find(Font font, int character)
    {
        if (IsInvisible(character)) return default;
        Face? own = Own(font);
        if (own?.Glyph(character) is > 0 and var glyph) return (own, glyph);
        Face? asian = Asian(font);
        return asian?.Glyph(character) is > 0 and var other ? (asian, other) : (own ?? asian, 0);
    }

    /// <summary>Controls, joiners and the selectors that follow some signs (U+FE00 to U+FE0F) take no place.</summary>
    static bool IsInvisible(int character) => character is >= 0xFE00 and <= 0xFE0F
        || CharUnicodeInfo.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format;

    Face? Own(Font font) => Open(files[(int)font], 0);

    /// <summary>The face for Chinese, Japanese and Korean in the forms of the language, if possible as heavy as the font.</summary>
    Face? Asian(Font font)
    {
        const string regular = "NotoSansCJK-Regular.ttc", bold = "NotoSansCJK-Bold.ttc";
        int index = Language switch { "ja" => 0, "ko" => 1, "zh-TW" => 3, _ => 2 };
        return font is Font.Regular or Font.Medium or Font.Mono
            ? Open(regular, index) ?? Open(bold, index)
            : Open(bold, index) ?? Open(regular, index);
    }

    Face? Open(string file, int index)
    {
        if (faces.TryGetValue((file, index), out Face? face)) return face;
        string path = Path.Combine(folder, file);
        try
        {
            return faces[(file, index)] = new(path, index);
        }
        catch (Exception problem)
        {
            faces[(file, index)] = null;
            if (reported.Add(Directory.Exists(folder) ? path : folder)) report($"A font can't be opened. {problem.Message}");
            return null;
        }
    }
}
