/*
 * Draws a reticle or target box from Form, Thickness and Dot, centred in the node. Build runs Draw
 * twice with the same geometry: first widened by Edge in the edge colour, then at plain width on
 * top, which leaves a dark rim. Draw handles dot and ring once and repeats the arms, corners or
 * grips for four quarters.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Thin lines with a dark edge, as large as the node: a reticle, or a box around something seen.</summary>
public sealed class AimMark : Graphic
{
    public enum Forms { None, Cross, Circle, Corners, Followed }

    /// <summary>Where the lines of the cross begin, from its middle.</summary>
    const float Gap = 20;

    const float Corner = 26, CornerRadius = 10, Grip = 13, GripSweep = 18;

    public AimMark() => Hit = false;

    public Forms Form { get; set => Set(ref field, value); }
    public float Thickness { get; set => Set(ref field, value); } = 3.4f;

    /// <summary>The radius of a dot in the middle.</summary>
    public float Dot { get; set => Set(ref field, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        // The wider dark pass has to come first, or it would cover the coloured lines.
        Draw(shape, corner + size / 2, size / 2, Edge, EdgeColor);
        Draw(shape, corner + size / 2, size / 2, 0, Color);
    }

    void Draw(Shape shape, Vector2 middle, Vector2 half, float bolder, Color color)
    {
        float width = Thickness + 2 * bolder, radius = Math.Min(half.X, half.Y);
        if (Dot > 0) shape.Disc(middle, Dot + bolder, color);
        if (Form is Forms.Circle or Forms.Followed) shape.Arc(middle, radius + width / 2, width, 0, 360, color);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            // Grips are centred on the axes: with a sweep of 18, the first runs from -9 to 9
            // degrees.
            if (Form == Forms.Cross) DrawArm(shape, middle, quarter, radius, width, color);
            else if (Form == Forms.Corners) DrawCorner(shape, middle, half, quarter, width, color);
            else if (Form == Forms.Followed)
                shape.Arc(middle, radius + Grip / 2 + bolder, Grip + 2 * bolder, 90 * quarter - GripSweep / 2, GripSweep, color);
        }
    }

    static void DrawArm(Shape shape, Vector2 middle, int quarter, float reach, float width, Color color)
    {
        var way = (quarter % 2 == 0 ? Vector2.UnitX : Vector2.UnitY) * (quarter < 2 ? 1 : -1);
        // The width is added to both dimensions, so the rounded ends reach half a width beyond Gap
        // and reach. With reach 60 and width 3.4 the arm is 43.4 long and spans 18.3 to 61.7.
        var size = Vector2.Abs(way) * (reach - Gap) + new Vector2(width);
        shape.Rectangle(middle + way * (Gap + reach) / 2 - size / 2, size, width / 2, color);
    }

    static void DrawCorner(Shape shape, Vector2 middle, Vector2 half, int quarter, float width, Color color)
    {
        const int steps = 5;
        var way = new Vector2(quarter % 2 == 0 ? 1 : -1, quarter < 2 ? 1 : -1);
        // Small boxes get shorter corners, so that neighbours don't meet: a half size of 20 gives
        // 14, and the rounding shrinks in proportion to about 5.4.
        float length = Math.Min(Corner, 0.7f * Math.Min(half.X, half.Y)), round = CornerRadius * length / Corner;
        if (length < 1) return;
        Span<Vector2> points = stackalloc Vector2[steps + 3];
        points[0] = half - new Vector2(0, length);
        points[^1] = half - new Vector2(length, 0);
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = float.SinCosPi(0.5f * i / steps);
            // Runs from straight below the rounding to its far side, a quarter circle that touches
            // both legs. All points are first laid out for the positive quarter.
            points[i + 1] = half + round * new Vector2(cos - 1, sin - 1);
        }
        // Mirrors the points in place by the signs of the quarter, then moves them to the middle.
        foreach (ref var point in points) point = middle + point * way;
        shape.Line(points, width, color);
        shape.Disc(points[0], width / 2, color);
        shape.Disc(points[^1], width / 2, color);
    }
}
