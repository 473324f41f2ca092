using System.Numerics;

namespace Engine;

public sealed partial class Shape
{
    const int MostSteps = 12;

    /// <summary>A picture in nine parts: edges and middle stretch, corners only shrink where there is no room.</summary>
    public void Frame(Vector2 corner, Vector2 size, float border, Vector2 pixels, Color tint)
    {
        Vector2 rim = Vector2.Min(new(border), size / 2), part = Vector2.Min(new Vector2(border) / pixels, new(0.5f));
        ReadOnlySpan<Vector2> points = [corner, corner + rim, corner + size - rim, corner + size];
        ReadOnlySpan<Vector2> places = [new(0, 1), new(part.X, 1 - part.Y), new(1 - part.X, part.Y), new(1, 0)];
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
            {
                Quad(new(points[x].X, points[y].Y), new(points[x + 1].X, points[y + 1].Y),
                    new(places[x].X, places[y].Y), new(places[x + 1].X, places[y + 1].Y), tint.Premultiplied);
            }
        }
    }

    /// <summary>A rectangle with round corners cut out of a texture of its own, so that no other can smooth its edge.</summary>
    internal void Picture(Vector2 corner, Vector2 size, float radius, Brush brush)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        radius = Radius(size, radius);
        int steps = radius * Unit < 0.5f ? 0 : Math.Clamp((int)MathF.Ceiling(1.25f * MathF.Sqrt(radius * Unit)), 2, MostSteps);
        int count = 4 * (steps + 1), inner = vertices.Count, outer = inner + count;
        for (int i = 0; i < count; i++) Add(brush.At(OnEdge(i, 0.5f / Unit)));
        for (int i = 0; i < count; i++) Add(brush.At(OnEdge(i, -0.5f / Unit), 0));
        for (int i = 1; i < count - 1; i++) Join(inner, inner + i, inner + i + 1);
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            Join(inner + i, inner + next, outer + next, inner + i, outer + next, outer + i);
        }

        // Counter-clockwise from the upper right corner, at a distance inwards from the edge.
        Vector2 OnEdge(int i, float inset)
        {
            int quarter = i / (steps + 1);
            float from = Math.Max(radius, inset), round = Math.Max(radius - inset, 0);
            var centre = corner + new Vector2(quarter is 0 or 3 ? size.X - from : from, quarter < 2 ? size.Y - from : from);
            var out_ = steps > 0
                ? Direction(90 * (quarter + i % (steps + 1) / (float)steps)) : new(quarter is 0 or 3 ? 1 : -1, quarter < 2 ? 1 : -1);
            return centre + round * out_;
        }
    }
}
