using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Sparks, and the pseudo-random numbers that spread them.</summary>
static class Sparks
{
    /// <summary>A number from 0 to 1 that looks random and is the same each time.</summary>
    public static float Noise(int number)
    {
        float value = MathF.Sin(number * 12.9898f + 4.1f) * 43758.547f;
        return value - MathF.Floor(value);
    }

    /// <summary>A streak of light that is wide where it begins.</summary>
    public static void Spark(this Effects effects, Vector3 from, Vector3 way, float width, Vector3 color) =>
        effects.Line(from, from + way, width, 0, Color.Light(color), 0);
}
