/*
 * Draws one of three line patterns across the whole area, chosen by Form. Build passes the middle
 * and half the size to the pattern's method, which works in directions scaled by that half size,
 * so circles become ellipses that fit the picture. Each pattern starts or fades in some way out
 * from the middle.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The lines of a buff's effect. They leave the middle of the picture readable.</summary>
public sealed class BuffPattern : Graphic
{
    public enum Kind { Spiral, Rays, Honeycomb }

    public BuffPattern() => Hit = false;

    public Kind Form { get; set => Set(ref field, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var (middle, half) = (corner + size / 2, size / 2);
        switch (Form)
        {
            case Kind.Spiral: Spiral(shape, middle, half); break;
            case Kind.Rays: Rays(shape, middle, half); break;
            default: Honeycomb(shape, middle, half); break;
        }
    }

    /// <param name="turns">1 is a full circle.</param>
    static Vector2 Direction(float turns) => new(MathF.Cos(turns * MathF.Tau), MathF.Sin(turns * MathF.Tau));

    void Spiral(Shape shape, Vector2 middle, Vector2 half)
    {
        const int Arms = 3, Steps = 48;
        const float Width = 18, Innermost = 0.14f, Turns = 0.9f;
        // One point more than steps, as both ends count. Each arm turns 0.9 of a circle while its
        // distance grows from 0.14 to 1 of the half size; the three arms start a third of a circle
        // apart.
        Span<Vector2> points = stackalloc Vector2[Steps + 1];
        for (int arm = 0; arm < Arms; arm++)
        {
            for (int i = 0; i <= Steps; i++)
                points[i] = middle + Direction((float)arm / Arms + Turns * i / Steps) * half * float.Lerp(Innermost, 1, (float)i / Steps);
            shape.Line(points, Width, Color);
        }
    }

    /// <summary>Uneven, so that each mirror image looks new. Each is three lines of different lengths, which makes it pointed.</summary>
    void Rays(Shape shape, Vector2 middle, Vector2 half)
    {
        const int Count = 44, Layers = 3;
        const float Corner = 1.42f, GoldenRatio = 0.618034f;
        for (int i = 0; i < Count; i++)
        {
            // The fractional part of multiples of the golden ratio spreads values over 0 to 1
            // without repeating: 0, 0.618, 0.236, 0.854. It shifts both the angle and the inner
            // end.
            float uneven = i * GoldenRatio % 1;
            var way = Direction((i + 0.8f * uneven) / Count) * half;
            for (int layer = 0; layer < Layers; layer++)
                shape.Line([middle + way * (0.42f + 0.25f * uneven + 0.14f * layer), middle + way * Corner], 2 + 3 * layer, Color);
        }
    }

    void Honeycomb(Shape shape, Vector2 middle, Vector2 half)
    {
        const float Radius = 100, Width = 4, Clear = 0.62f, Fading = 0.4f;
        var step = new Vector2(MathF.Sqrt(3), 1.5f) * Radius;
        int columns = (int)(half.X / step.X) + 1, rows = (int)(half.Y / step.Y) + 1;
        // Six corners, and the first again to close the outline.
        Span<Vector2> points = stackalloc Vector2[7];
        for (int row = -rows; row <= rows; row++)
        {
            for (int column = -columns; column <= columns; column++)
            {
                // Odd rows move half a column sideways to interlock; row & 1 is 1 for negative odd
                // rows too.
                var cell = new Vector2(column + (row & 1) / 2f, row) * step;
                // Nothing is drawn within 0.62 of the way out; full strength comes at 1.02.
                float strength = Math.Min(1, ((cell / half).Length() - Clear) / Fading);
                if (strength <= 0) continue;
                for (int i = 0; i < points.Length; i++) points[i] = middle + cell + Direction((i + 0.5f) / 6) * (Radius - 2 * Width);
                shape.Line(points, Width, Color.Fade(strength));
            }
        }
    }
}
