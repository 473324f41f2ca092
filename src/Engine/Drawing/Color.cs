using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A colour as people write it: red, green, blue and opacity, 0 to 255, opacity not multiplied in.</summary>
public readonly record struct Color(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color White = new(255, 255, 255);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>What a vertex carries: opacity multiplied in, red in the lowest byte.</summary>
    public uint Premultiplied => (uint)(R * A / 255 | G * A / 255 << 8 | B * A / 255 << 16 | A << 24);

    /// <summary>A vertex colour from parts of 0 to 1 that are not multiplied again: opacity 0 adds light, 1 covers.</summary>
    public static uint Light(Vector3 rgb, float opacity = 0) =>
        Byte(rgb.X) | (uint)Byte(rgb.Y) << 8 | (uint)Byte(rgb.Z) << 16 | (uint)Byte(opacity) << 24;

    public static Color From(Vector3 rgb, float opacity = 1) => new(Byte(rgb.X), Byte(rgb.Y), Byte(rgb.Z), Byte(opacity));

    public Vector3 Rgb => new Vector3(R, G, B) / 255;

    public Color Fade(float opacity) => this with { A = Byte(A / 255f * opacity) };

    public static Color Mix(Color a, Color b, float t) =>
        new(Byte(a.R, b.R, t), Byte(a.G, b.G, t), Byte(a.B, b.B, t), Byte(a.A, b.A, t));

    /// <summary>Reads "#19C8B9", "#19C8B9CC" or "#19C8B9 60%".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        text = text.Trim();
        float opacity = 1;
        int space = text.IndexOf(' ');
        if (space > 0)
        {
            if (!float.TryParse(text[(space + 1)..].Trim().TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out opacity))
                return false;
            opacity /= 100;
            text = text[..space];
        }
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint digits)) return false;
        if (text.Length == 7) digits = digits << 8 | 255;
        color = new Color((byte)(digits >> 24), (byte)(digits >> 16), (byte)(digits >> 8), (byte)digits).Fade(opacity);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is not a colour");

    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
    static byte Byte(byte a, byte b, float t) => (byte)(a + (b - a) * Math.Clamp(t, 0, 1) + 0.5f);
}
