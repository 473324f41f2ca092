/*
 * Collects how much ink covers each pixel, from 0 to 1, and turns that into colours only at the
 * end. Draw lays down two faint waves and then the strokes of each letter, scaled, turned and
 * shifted at random; Stroke paints both kinds into the same array, which Png blends from paper to
 * ink and encodes.
 */
using System.Numerics;
using System.Security.Cryptography;
using StbImageWriteSharp;

namespace Wheelhouse.Services;

/// <summary>Dark letters that tumble over light paper, with two waves running through them.</summary>
static class CaptchaPicture
{
    /// <summary>Twice the size at which the pages show it.</summary>
    const int Width = 480, Height = 176;

    static readonly Vector3 paper = new(219, 229, 234), ink = new(24, 56, 66);

    /// <summary>The picture as PNG.</summary>
    public static byte[] Draw(string letters)
    {
        float[] cover = new float[Width * Height];
        Stroke(cover, Wave(), radius: 2.6f, strength: 0.55f);
        Stroke(cover, Wave(), radius: 2.2f, strength: 0.35f);
        for (int i = 0; i < letters.Length; i++)
        {
            // Letters stand 96 pixels apart around the centre: four of them get 96, 192, 288 and
            // 384 before the random shift. Six would put the first on the left edge.
            var middle = new Vector2(Width / 2 + (i - (letters.Length - 1) / 2f) * 96 + Between(-4, 4), Height / 2 + Between(-12, 12));
            // Strokes are in units of the letter's height, so the scale is that height in pixels.
            // The translation is set last and is neither scaled nor turned.
            var place = Matrix3x2.CreateScale(Between(62, 74)) * Matrix3x2.CreateRotation(Between(-0.28f, 0.28f));
            place.Translation = middle;
            foreach (var stroke in CaptchaLetters.Strokes(letters[i]))
                Stroke(cover, stroke.ConvertAll(point => Vector2.Transform(point, place)), radius: 7, strength: 1);
        }
        return Png(cover);
    }

    /// <summary>
    /// The random number ends at 999, so the upper bound is just missed: Between(62, 74) reaches
    /// 73.988.
    /// </summary>
    static float Between(float least, float most) => float.Lerp(least, most, RandomNumberGenerator.GetInt32(1000) / 1000f);

    static List<Vector2> Wave()
    {
        float swing = Between(24, 44), stretch = Between(45, 85), shift = Between(0, MathF.Tau);
        List<Vector2> points = [];
        for (int x = 24; x <= Width - 24; x += 6) points.Add(new(x, Height / 2 + swing * MathF.Sin(x / stretch + shift)));
        return points;
    }

    /// <summary>Draws with a round pen whose edge is one pixel soft.</summary>
    static void Stroke(float[] cover, List<Vector2> points, float radius, float strength)
    {
        foreach (var (from, to) in points.Zip(points.Skip(1)))
        {
            // Only the box around the segment is visited, cut to the picture so that the index
            // stays in its row and in the array.
            var least = Vector2.Max(Vector2.Min(from, to) - new Vector2(radius + 1), Vector2.Zero);
            var most = Vector2.Min(Vector2.Max(from, to) + new Vector2(radius + 1), new(Width, Height));
            for (int y = (int)least.Y; y < most.Y; y++)
            {
                for (int x = (int)least.X; x < most.X; x++)
                {
                    var pixel = new Vector2(x, y);
                    // The nearest place on the segment, 0 at its start and 1 at its end.
                    // Neighbouring points must differ, or this divides zero by zero.
                    float along = Math.Clamp(Vector2.Dot(pixel - from, to - from) / (to - from).LengthSquared(), 0, 1);
                    // With radius 7, cover is full up to a distance of 6.5, half at 7 and gone at
                    // 7.5.
                    float inside = Math.Clamp(radius + 0.5f - Vector2.Distance(pixel, Vector2.Lerp(from, to, along)), 0, 1);
                    // The larger value wins instead of the sum, so crossing strokes get no darker
                    // and a wave doesn't show on a fully inked letter.
                    cover[y * Width + x] = Math.Max(cover[y * Width + x], inside * strength);
                }
            }
        }
    }

    static byte[] Png(float[] cover)
    {
        byte[] pixels = new byte[cover.Length * 3];
        // Three bytes make a pixel: i = 7 is the green of pixel 2.
        for (int i = 0; i < pixels.Length; i++) pixels[i] = (byte)float.Lerp(paper[i % 3], ink[i % 3], cover[i / 3]);
        using var file = new MemoryStream();
        new ImageWriter().WritePng(pixels, Width, Height, ColorComponents.RedGreenBlue, file);
        return file.ToArray();
    }
}
