using System.Numerics;
using Engine;

namespace Wheelhouse.Virtual;

/// <summary>The faint bands that roll through a picture whose exposure doesn't suit the lamps.</summary>
sealed class Flicker
{
    /// <summary>Bands in the picture, and the seconds in which one takes the place of the next.</summary>
    const int Bands = 4;
    const double Seconds = 2.5;

    const float Darkness = 0.13f, BandHeight = 2f / Bands;

    IGeometry? geometry;

    /// <summary>Lays the bands over the picture that is being drawn.</summary>
    public void Draw(IGraphics graphics, double time)
    {
        geometry ??= Build(graphics);
        var rolled = Matrix4x4.CreateTranslation(0, -BandHeight * (float)(time / Seconds % 1), 0);
        graphics.Draw(new(geometry, 0, 12 * (Bands + 1)) { Surface = Surface.Flat, View = rolled });
    }

    /// <summary>One band more than is seen, each from clear to dark to clear.</summary>
    static IGeometry Build(IGraphics graphics)
    {
        var effects = new Effects();
        uint dark = Color.Light(default, Darkness);
        for (int half = 0; half < 2 * (Bands + 1); half++)
        {
            float low = -1 + half * BandHeight / 2, high = low + BandHeight / 2;
            var (upper, lower) = half % 2 == 0 ? (dark, 0u) : (0u, dark);
            effects.Quad(new(1, high, 0), new(1, low, 0), new(-1, low, 0), new(-1, high, 0), upper, lower);
        }
        var geometry = graphics.CreateGeometry();
        geometry.Update(effects.Triangles.Vertices, effects.Triangles.Indices);
        return geometry;
    }
}
