namespace Engine;

/// <summary>The faces of the design. Characters they lack come from the face for Chinese, Japanese and Korean.</summary>
public enum Font { Regular, Medium, SemiBold, Bold, Display, Icons, Mono }

/// <summary>Heights of a face as parts of the font size.</summary>
public readonly record struct FontMetrics(float Ascent, float Descent);

/// <summary>
/// The picture of one character: its size in pixels, where it stands from the pen (y up) and how far each pixel is covered.
/// </summary>
public sealed record GlyphPicture(int Left, int Top, int Width, int Height, byte[] Coverage)
{
    /// <summary>A copy of the character, bolder by some pixels all around and then fading over some more.</summary>
    internal GlyphPicture Grown(float solid, float fading)
    {
        int reach = (int)(solid + fading), width = Width + 2 * reach, height = Height + 2 * reach;
        byte[] grown = new byte[width * height];
        for (int down = 0; down <= 2 * reach; down++)
        {
            for (int right = 0; right <= 2 * reach; right++)
            {
                float strength = Math.Min(1, (solid + fading - float.Hypot(right - reach, down - reach)) / fading);
                for (int i = 0; strength > 0 && i < Coverage.Length; i++)
                {
                    ref byte pixel = ref grown[(i / Width + down) * width + i % Width + right];
                    // Thin strokes cover few pixels fully, but their rim is to be as dense as any
                    pixel = Math.Max(pixel, (byte)(Math.Min(255, 2 * Coverage[i]) * strength));
                }
            }
        }
        return new(Left - reach, Top + reach, width, height, grown);
    }
}

/// <summary>Fonts: widths and pictures of characters. Works without a window.</summary>
public interface IFonts
{
    /// <summary>Which forms shared Chinese characters take: "zh-CN", "zh-TW", "ja", "ko" or any other language.</summary>
    string Language { get; set; }

    FontMetrics Metrics(Font font);

    /// <summary>How far a character moves the pen, as a part of the font size.</summary>
    float Advance(Font font, int character);

    /// <summary>
    /// How much closer, below 0, or further apart two characters stand than their widths say, as a part of the font size.
    /// </summary>
    float Kerning(Font font, int left, int right);

    /// <summary>The character that shows a named icon in <see cref="Font.Icons"/>; 0 when there is none.</summary>
    int Icon(string name);

    /// <summary>Draws a character at a size in pixels, shifted to the right by a part of a pixel; null when it shows nothing.</summary>
    GlyphPicture? Draw(Font font, int character, float size, float shift);
}
