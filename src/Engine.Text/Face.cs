using System.IO.MemoryMappedFiles;
using System.Runtime.CompilerServices;
using System.Text;
using static StbTrueTypeSharp.StbTrueType;

namespace Engine.Fonts;

/// <summary>One font of a file, read where the system maps it into memory.</summary>
sealed unsafe class Face
{
    /// <summary>Collecting it unmaps the file, so whoever reads through pointers keeps it alive to the end.</summary>
    readonly MemoryMappedViewAccessor view;

    readonly stbtt_fontinfo font = new();
    readonly float unit;

    public FontMetrics Metrics { get; }

    /// <summary>Opens a file, or the font at a place in a collection.</summary>
    public Face(string path, int index)
    {
        using var file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
        view = file.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        byte* data = (byte*)view.SafeMemoryMappedViewHandle.DangerousGetHandle();
        int start = stbtt_GetFontOffsetForIndex(data, index);
        if (start < 0 || stbtt_InitFont(font, data, start) == 0) throw new InvalidDataException($"{path} is no font");
        unit = stbtt_ScaleForMappingEmToPixels(font, 1);
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(font, &ascent, &descent, &gap);
        Metrics = new(ascent * unit, -descent * unit);
    }

    /// <summary>The number of a character's glyph; 0 when the font lacks it.</summary>
    public int Glyph(int character)
    {
        int glyph = stbtt_FindGlyphIndex(font, character);
        GC.KeepAlive(view);
        return glyph;
    }

    public float Advance(int glyph)
    {
        int advance, bearing;
        stbtt_GetGlyphHMetrics(font, glyph, &advance, &bearing);
        GC.KeepAlive(view);
        return advance * unit;
    }

    public float Kerning(int left, int right)
    {
        int kerning = stbtt_GetGlyphKernAdvance(font, left, right);
        GC.KeepAlive(view);
        return kerning * unit;
    }

    public GlyphPicture? Draw(int glyph, float size, float shift)
    {
        float scale = size * unit;
        int left, top, right, bottom;
        stbtt_GetGlyphBitmapBoxSubpixel(font, glyph, scale, scale, shift, 0, &left, &top, &right, &bottom);
        int width = right - left, height = bottom - top;
        if (width <= 0 || height <= 0) return null;
        byte[] coverage = new byte[width * height];
        fixed (byte* pixels = coverage)
            stbtt_MakeGlyphBitmapSubpixel(font, pixels, width, height, width, scale, scale, shift, 0, glyph);
        GC.KeepAlive(view);
        // Half covered pixels count a little more: light text on a dark ground would look too thin.
        foreach (ref byte part in coverage.AsSpan()) part += (byte)(part * (255 - part) / (5 * 255));
        return new(left, -top, width, height, coverage);
    }

    /// <summary>The characters for private use by the names that the font gives their glyphs.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // else the long loop is compiled again while it runs: 20 ms, not 4
    public Dictionary<string, int> Names()
    {
        Dictionary<string, int> names = [];
        byte* table = font.data + stbtt__find_table(font.data, (uint)font.fontstart, "post");
        if (ttULONG(table) != 0x20000) return names;

        // The number of each glyph's name, then the names, each after its length. Numbers below 258 are standard names, which no icon has.
        byte* numbers = table + 34, next = numbers + 2 * ttUSHORT(table + 32);
        List<string> read = [];
        for (int character = 0xE000; character <= 0xF8FF; character++)
        {
            int glyph = Glyph(character), number = ttUSHORT(numbers + 2 * glyph) - 258;
            for (; read.Count <= number; next += 1 + *next) read.Add(Encoding.Latin1.GetString(next + 1, *next));
            if (glyph != 0 && number >= 0) names[read[number]] = character;
        }
        GC.KeepAlive(view);
        return names;
    }
}
