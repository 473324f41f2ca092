/*
 * Plots a power curve across the node, one point for every 4 units of width, and redraws it when
 * offset or slope changes.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out a stick's response curve: a dead zone, then a power.</summary>
public sealed class EXPTest : Component
{
    const float Step = 4;

    [At(".")] readonly Polyline line = null!;
    float offset, slope = 1;

    public void OnChangeOffset(float value)
    {
        offset = value;
        Plot();
    }

    public void OnChangeSlope(float value)
    {
        slope = value;
        Plot();
    }

    protected override void OnStart() => Plot();

    void Plot() => line.Points = [.. Enumerable.Range(0, (int)MathF.Ceiling(Node.Width / Step)).Select(i => At(i * Step))];

    /// <summary>
    /// With offset 0.5 and slope 2, half the width gives 0.5 * 1.5 - 0.5 = 0.25, squared 0.0625 of
    /// the height.
    /// </summary>
    Vector2 At(float x) => new(x, Node.Height * MathF.Pow(Math.Max(x / Node.Width * (offset + 1) - offset, 0), slope));
}
