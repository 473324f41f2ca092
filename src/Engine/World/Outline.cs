using System.Numerics;

namespace Engine;

/// <summary>Closed lines that shapes are made from. They run counter-clockwise, seen with x to the right and y up.</summary>
public static class Outline
{
    public static Vector2[] Rectangle(float width, float height, float cut = 0)
    {
        float x = width / 2, y = height / 2;
        return cut == 0
            ? [new(x, -y), new(x, y), new(-x, y), new(-x, -y)]
            :
            [
                new(x, cut - y), new(x, y - cut), new(x - cut, y), new(cut - x, y),
                new(-x, y - cut), new(-x, cut - y), new(cut - x, -y), new(x - cut, -y),
            ];
    }

    /// <summary>The right half from bottom to top, with its mirror image on the left.</summary>
    public static Vector2[] Mirrored(params Vector2[] right) =>
        [.. right, .. right.Reverse().Where(corner => corner.X != 0).Select(corner => corner with { X = -corner.X })];

    /// <summary>An even shape with an edge at its right side.</summary>
    public static Vector2[] Round(int sides, float radius)
    {
        var outline = new Vector2[sides];
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
            outline[i] = new Vector2(cos, sin) * radius;
        }
        return outline;
    }

    public static Vector2[] Moved(ReadOnlySpan<Vector2> outline, float x, float y)
    {
        var moved = outline.ToArray();
        foreach (ref var corner in moved.AsSpan()) corner += new Vector2(x, y);
        return moved;
    }

    /// <summary>Every edge moved inward by the same distance; a negative one moves them outward.</summary>
    public static Vector2[] Inset(ReadOnlySpan<Vector2> outline, float distance)
    {
        var inset = new Vector2[outline.Length];
        for (int i = 0; i < outline.Length; i++)
        {
            var before = Inward(outline[i] - outline[(i + outline.Length - 1) % outline.Length]);
            var after = Inward(outline[(i + 1) % outline.Length] - outline[i]);
            inset[i] = outline[i] + (before + after) * (distance / (1 + Vector2.Dot(before, after)));
        }
        return inset;
    }

    /// <summary>The outline that wraps all points.</summary>
    public static Vector2[] Hull(ReadOnlySpan<Vector2> points)
    {
        var sorted = points.ToArray();
        Array.Sort(sorted, static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        var hull = new List<Vector2>();
        // Along the lower side to the right, then back along the upper one; corners that turn inward go
        void Walk(IEnumerable<Vector2> way)
        {
            int start = hull.Count;
            foreach (var point in way)
            {
                while (hull.Count > start + 1 && Turn(hull[^2], hull[^1], point) <= 0) hull.RemoveAt(hull.Count - 1);
                hull.Add(point);
            }
            hull.RemoveAt(hull.Count - 1);
        }
        Walk(sorted);
        Walk(sorted.Reverse());
        return [.. hull];
    }

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    static Vector2 Inward(Vector2 edge) => Vector2.Normalize(new(-edge.Y, edge.X));
}
