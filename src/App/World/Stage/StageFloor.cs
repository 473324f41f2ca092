using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The bare dark floor of the stage with its bearing rose.</summary>
static class StageFloor
{
    /// <summary>Height of the painted lines.</summary>
    const float Painted = 0.002f;

    static readonly Color accent = Color.Parse("#36D9CA"), grey = Color.Parse("#8FB4C0"), tick = Color.Parse("#A9C6CF");

    /// <summary>Fills the whole picture, behind everything.</summary>
    public static Triangles Background()
    {
        var effects = new Effects();
        Span<(float Height, string Color)> stops = [(1, "#0D1820"), (0.2f, "#0B141B"), (-0.24f, "#091016"), (-1, "#05080B")];
        for (int i = 1; i < stops.Length; i++)
        {
            var (above, below) = (stops[i - 1], stops[i]);
            // The first and the last corner share a colour, the two between them the other one
            effects.Quad(new(1, above.Height, 0), new(1, below.Height, 0), new(-1, below.Height, 0), new(-1, above.Height, 0),
                Color.Parse(above.Color).Premultiplied, Color.Parse(below.Color).Premultiplied);
        }
        return effects.Triangles;
    }

    public static Triangles Build()
    {
        var effects = new Effects();
        Light(effects, 2.1f, new(0.040f, 0.085f, 0.100f));
        Light(effects, 0.95f, new(0.080f, 0.165f, 0.180f));
        Ring(effects, 0.33f, 0.0022f, accent.Fade(0.60f));
        Ring(effects, 0.44f, 0.0022f, grey.Fade(0.24f));
        Ring(effects, 0.64f, 0.0026f, grey.Fade(0.14f));
        Ring(effects, 0.96f, 0.0034f, grey.Fade(0.08f));
        for (int i = 0; i < 72; i++)
        {
            if (i % 6 == 0) Tick(effects, 5 * i, 0.375f, 0.417f, 0.0038f, accent.Fade(0.85f));
            else Tick(effects, 5 * i, 0.394f, 0.416f, 0.0022f, tick.Fade(0.36f));
        }
        return effects.Triangles;
    }

    /// <summary>A soft disc of light that falls off with the square of the way to its rim.</summary>
    static void Light(Effects effects, float radius, Vector3 color)
    {
        const int steps = 10;
        uint At(int step) => Color.Light(color * ((1 - (float)step / steps) * (1 - (float)step / steps)));
        for (int i = 0; i < steps; i++)
            effects.Ring(default, Vector3.UnitX, Vector3.UnitZ, radius * i / steps, radius * (i + 1) / steps, At(i), At(i + 1), 32);
    }

    /// <summary>Lines fade out on both sides over their own width once more, which keeps them smooth.</summary>
    static void Ring(Effects effects, float radius, float width, Color color)
    {
        uint tone = color.Premultiplied;
        void Band(float inside, float outside, uint inner, uint outer) =>
            effects.Ring(new(0, Painted, 0), Vector3.UnitX, Vector3.UnitZ, inside, outside, inner, outer, 96);
        Band(radius - 1.5f * width, radius - 0.5f * width, 0, tone);
        Band(radius - 0.5f * width, radius + 0.5f * width, tone, tone);
        Band(radius + 0.5f * width, radius + 1.5f * width, tone, 0);
    }

    static void Tick(Effects effects, float degrees, float from, float to, float width, Color color)
    {
        uint tone = color.Premultiplied;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        Vector3 foot = new(sin * from, Painted, cos * from), tip = new(sin * to, Painted, cos * to);
        var aside = new Vector3(cos, 0, -sin) * width;
        void Band(float left, float right, uint first, uint second) =>
            effects.Quad(foot + aside * left, foot + aside * right, tip + aside * right, tip + aside * left, first, second);
        Band(-1.5f, -0.5f, 0, tone);
        Band(-0.5f, 0.5f, tone, tone);
        Band(0.5f, 1.5f, tone, 0);
    }
}
