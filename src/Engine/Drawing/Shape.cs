using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Triangles of one element in its own space. Edges fade over one pixel, so everything is smooth without antialiasing,
/// and edges that lie on whole pixels stay sharp. The unit is always the size of one unit in pixels.
/// </summary>
public sealed partial class Shape
{
    const int MostSteps = 12;

    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(indices);

    /// <summary>Made of characters, whose pictures want to lie on whole pixels.</summary>
    internal bool OnPixels { get; set; }

    internal void Clear()
    {
        vertices.Clear();
        indices.Clear();
        OnPixels = false;
    }

    internal void Box(Vector2 corner, Vector2 size, float radius, Brush brush, float unit)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        var path = new RoundedPath(corner, size, radius, unit);
        int inner = Loop(path, 0.5f / unit, brush, 1), count = path.Count;
        for (int i = 1; i < count - 1; i++) indices.AddRange([inner, inner + i, inner + i + 1]);
        Band(inner, Loop(path, -0.5f / unit, brush, 0), count);
    }

    /// <summary>A line along the inside of a rectangle's edge.</summary>
    internal void Outline(Vector2 corner, Vector2 size, float radius, float width, Color color, float unit)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        var path = new RoundedPath(corner, size, radius, unit);
        var brush = new Brush(color);
        // A line thinner than a pixel is drawn one pixel wide and fainter.
        float half = 0.5f / unit, strength = Math.Min(1, width * unit);
        width = Math.Max(width, 2 * half);
        int a = Loop(path, -half, brush, 0), b = Loop(path, half, brush, strength);
        int c = Loop(path, Math.Max(width - half, half), brush, strength), d = Loop(path, width + half, brush, 0);
        Band(a, b, path.Count);
        Band(b, c, path.Count);
        Band(c, d, path.Count);
    }

    /// <summary>A soft edge around a rectangle, fading outwards over the blur. It reaches inwards only under something that covers it.</summary>
    internal void Shadow(Vector2 corner, Vector2 size, float radius, float blur, Color color, float unit, bool covered)
    {
        const int rings = 7;
        float inside = covered ? Math.Min(blur, Math.Min(size.X, size.Y) / 2) : 0;
        var path = new RoundedPath(corner, size, covered ? Math.Max(radius, inside * 0.75f) : radius, unit);
        var brush = new Brush(color);
        int before = 0;
        for (int i = 0; i < rings; i++)
        {
            float inset = float.Lerp(-blur, inside, i / (rings - 1f)), part = (inset + blur) / (2 * blur);
            int loop = Loop(path, inset, brush, part * part * (3 - 2 * part));
            if (i > 0) Band(before, loop, path.Count);
            before = loop;
        }
    }

    /// <summary>A soft light, strongest in the middle.</summary>
    internal void Glow(Vector2 corner, Vector2 size, Color color)
    {
        const int steps = 48;
        var centre = corner + size / 2;
        var brush = new Brush(color);
        int middle = Add(brush.At(centre));
        for (int i = 0; i < steps; i++)
        {
            Add(brush.At(centre + Direction(i * 360f / steps) * size / 2, 0));
            indices.AddRange([middle, middle + 1 + i, middle + 1 + (i + 1) % steps]);
        }
    }

    /// <summary>A colour that fades out to the right, after a solid part.</summary>
    internal void Shade(Vector2 corner, Vector2 size, float solid, Color color)
    {
        const int steps = 16;
        var brush = new Brush(color);
        for (int i = -1; i <= steps; i++)
        {
            float part = Math.Max(i, 0) / (float)steps, x = i < 0 ? 0 : float.Lerp(solid, size.X, part);
            int first = Add(brush.At(corner + new Vector2(x, 0), Eases.SineInOut(1 - part)));
            Add(brush.At(corner + new Vector2(x, size.Y), Eases.SineInOut(1 - part)));
            if (i >= 0) indices.AddRange([first - 2, first - 1, first + 1, first - 2, first + 1, first]);
        }
    }

    /// <summary>A part of a ring. Degrees count clockwise from the top; the ends are round.</summary>
    public void Arc(Vector2 centre, float radius, float thickness, float start, float sweep, Color color, float unit)
    {
        if (sweep == 0 || radius <= 0) return;
        int steps = Math.Max(2, (int)MathF.Ceiling(MathF.Abs(sweep) / 360 * MathF.Max(12, 8 * MathF.Sqrt(radius * unit))));
        bool whole = MathF.Abs(sweep) >= 360;
        for (int i = 0; i <= steps; i++)
        {
            var out_ = Direction(90 - start - sweep * i / steps);
            Section(centre + out_ * (radius - thickness / 2), out_, thickness, color, unit, i > 0);
        }
        if (whole) return;
        foreach (float end in (ReadOnlySpan<float>)[start, start + sweep])
            Disc(centre + Direction(90 - end) * (radius - thickness / 2), thickness / 2, color, unit);
    }

    public void Disc(Vector2 centre, float radius, Color color, float unit) =>
        Box(centre - new Vector2(radius), new(2 * radius), radius, new(color), unit);

    /// <summary>What two discs have in common; they must overlap, and neither may lie in the other.</summary>
    public void Lens(Vector2 first, float firstRadius, Vector2 second, float secondRadius, Color color, float unit)
    {
        float apart = Vector2.Distance(first, second), half = 0.5f / unit;
        float towards = float.RadiansToDegrees(MathF.Atan2(second.Y - first.Y, second.X - first.X));
        int inner = vertices.Count, count = 0;
        var brush = new Brush(color);
        Side(first, firstRadius, towards, secondRadius);
        Side(second, secondRadius, towards + 180, firstRadius);
        for (int i = 1; i < count - 1; i++) indices.AddRange([inner, inner + 2 * i, inner + 2 * i + 2]);
        for (int i = 0; i < count; i++)
        {
            int here = inner + 2 * i, next = inner + 2 * ((i + 1) % count);
            indices.AddRange([here, here + 1, next + 1, here, next + 1, next]);
        }

        // The part of one edge that lies in the other disc, each point once inside and once outside of the soft edge
        void Side(Vector2 centre, float radius, float middle, float other)
        {
            float cosine = (apart * apart + radius * radius - other * other) / (2 * apart * radius);
            float reach = float.RadiansToDegrees(MathF.Acos(Math.Clamp(cosine, -1, 1)));
            int steps = Math.Clamp((int)MathF.Ceiling(reach / 30 * MathF.Sqrt(radius * unit)), 2, 4 * MostSteps);
            for (int i = 0; i <= steps; i++, count++)
            {
                var out_ = Direction(middle - reach + 2 * reach * i / steps);
                Add(brush.At(centre + out_ * (radius - half)));
                Add(brush.At(centre + out_ * (radius + half), 0));
            }
        }
    }

    /// <summary>A line through points; corners are mitred, up to twice the width.</summary>
    public void Line(ReadOnlySpan<Vector2> points, float width, Color color, float unit)
    {
        for (int i = 0; i < points.Length; i++)
        {
            var before = i > 0 ? Vector2.Normalize(points[i] - points[i - 1]) : default;
            var after = i < points.Length - 1 ? Vector2.Normalize(points[i + 1] - points[i]) : before;
            if (i == 0) before = after;
            var along = before + after;
            along = along.LengthSquared() < 0.01f ? after : Vector2.Normalize(along);
            float stretch = 1 / Math.Max(0.5f, Vector2.Dot(along, after));
            Section(points[i], new Vector2(-along.Y, along.X) * stretch, width, color, unit, i > 0);
        }
    }

    internal void Quad(Vector2 low, Vector2 high, Vector2 placeLow, Vector2 placeHigh, uint color)
    {
        int first = Add(new(new(low, 0), color, placeLow));
        Add(new(new(high.X, low.Y, 0), color, new(placeHigh.X, placeLow.Y)));
        Add(new(new(high, 0), color, placeHigh));
        Add(new(new(low.X, high.Y, 0), color, new(placeLow.X, placeHigh.Y)));
        indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>Four points across a line, joined to the four before them.</summary>
    void Section(Vector2 middle, Vector2 across, float width, Color color, float unit, bool join)
    {
        float half = 0.5f / unit, side = Math.Max(width / 2, half), strength = Math.Min(1, width * unit);
        var brush = new Brush(color);
        int first = Add(brush.At(middle + across * (side + half), 0));
        Add(brush.At(middle + across * (side - half), strength));
        Add(brush.At(middle - across * (side - half), strength));
        Add(brush.At(middle - across * (side + half), 0));
        if (!join) return;
        for (int i = first; i < first + 3; i++) indices.AddRange([i - 4, i - 3, i + 1, i - 4, i + 1, i]);
    }

    int Loop(in RoundedPath path, float inset, Brush brush, float opacity)
    {
        int first = vertices.Count;
        for (int i = 0; i < path.Count; i++) Add(brush.At(path.Point(i, inset), opacity));
        return first;
    }

    void Band(int a, int b, int count)
    {
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            indices.AddRange([a + i, a + next, b + next, a + i, b + next, b + i]);
        }
    }

    int Add(Vertex vertex)
    {
        vertices.Add(vertex);
        return vertices.Count - 1;
    }

    /// <summary>Degrees counter-clockwise from the right.</summary>
    static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(cos, sin);
    }

    /// <summary>The edge of a rectangle with round corners, at any distance from it.</summary>
    readonly struct RoundedPath
    {
        readonly Vector2 low, high;
        readonly float radius;
        readonly int steps;

        public RoundedPath(Vector2 corner, Vector2 size, float radius, float unit)
        {
            (low, high) = (corner, corner + size);
            this.radius = Math.Clamp(radius, 0, Math.Min(size.X, size.Y) / 2);
            steps = this.radius * unit < 0.5f ? 0 : Math.Clamp((int)MathF.Ceiling(1.25f * MathF.Sqrt(this.radius * unit)), 2, MostSteps);
        }

        public int Count => 4 * (steps + 1);

        public Vector2 Point(int i, float inset)
        {
            int corner = i / (steps + 1);
            float from = Math.Max(radius, inset), round = Math.Max(radius - inset, 0);
            var centre = new Vector2(corner is 0 or 3 ? high.X - from : low.X + from, corner < 2 ? high.Y - from : low.Y + from);
            if (steps == 0) return centre + round * new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
            return centre + round * Direction(90 * (corner + i % (steps + 1) / (float)steps));
        }
    }
}
