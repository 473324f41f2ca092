/*
 * Adds to the shape's triangles a rectangle in one colour with rounded openings. Perforated first
 * leaves each hole out as a full rectangle, then FillCorners gives back what lies between its
 * square corners and their arcs; both build their triangles through Fan.
 */
using System.Numerics;

namespace Engine;

/// <summary>Areas with holes.</summary>
public sealed partial class Shape
{
    /// <summary>Fills a rectangle in upright strips that leave out the holes, then fills in the holes' corners.</summary>
    internal void Perforated(Vector2 corner, Vector2 size, List<Hole> holes, Color color)
    {
        var brush = new Brush(color);
        // No hole begins or ends within a strip, so each one spans it wholly or not at all. A
        // rectangle from 0 to 10 with a hole from 3 to 6 gives strips 0–3, 3–6 and 6–10. Nothing
        // is clipped: holes must lie inside the rectangle and not overlap.
        float[] edges = [corner.X, corner.X + size.X, .. holes.SelectMany(static hole => (float[])[hole.Low.X, hole.High.X])];
        Array.Sort(edges);
        for (int i = 1; i < edges.Length; i++)
        {
            float left = edges[i - 1], right = edges[i], bottom = corner.Y;
            foreach (var hole in holes.Where(hole => hole.Low.X <= left && hole.High.X >= right).OrderBy(static hole => hole.Low.Y))
            {
                Fan(brush, [new(left, bottom), new(right, bottom), new(right, hole.Low.Y), new(left, hole.Low.Y)]);
                bottom = hole.High.Y;
            }
            Fan(brush, [new(left, bottom), new(right, bottom), new(right, corner.Y + size.Y), new(left, corner.Y + size.Y)]);
        }
        foreach (var hole in holes) FillCorners(hole, brush);
    }

    void FillCorners(Hole hole, Brush brush)
    {
        const int Steps = 16;
        Span<Vector2> points = stackalloc Vector2[Steps + 2];
        for (int quarter = 0; quarter < 4; quarter++)
        {
            var outwards = new Vector2(quarter is 0 or 3 ? 1 : -1, quarter < 2 ? 1 : -1);
            points[0] = new(outwards.X > 0 ? hole.High.X : hole.Low.X, outwards.Y > 0 ? hole.High.Y : hole.Low.Y);
            // The arc's centre lies one radius inwards from the corner on both axes. In quarter 0
            // it starts at (0, -1) times the radius from the corner and ends at (-1, 0).
            for (int i = 0; i <= Steps; i++)
                points[i + 1] = points[0] + (Direction(90 * (quarter + (float)i / Steps)) - outwards) * hole.Radius;
            Fan(brush, points);
        }
    }

    /// <summary>Triangles from the first point to each pair of the others.</summary>
    void Fan(Brush brush, ReadOnlySpan<Vector2> points)
    {
        int first = vertices.Count;
        foreach (var point in points) Add(brush.At(point, 1));
        for (int i = 2; i < points.Length; i++) Join(first, first + i - 1, first + i);
    }
}
