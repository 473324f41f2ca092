using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Triangles of one element in its own space, as few as can be: without a graphics card each one costs.
/// Edges are smooth, and those that lie on whole pixels stay sharp.
/// </summary>
public sealed partial class Shape
{
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];
    Atlas atlas = null!;

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(indices);

    /// <summary>The size of one unit in pixels.</summary>
    public float Unit { get; private set; }

    /// <summary>Made of characters, whose pictures want to lie on whole pixels.</summary>
    internal bool OnPixels { get; set; }

    internal void Begin(Atlas atlas, float unit)
    {
        this.atlas = atlas;
        Unit = unit;
        OnPixels = false;
        vertices.Clear();
        indices.Clear();
    }

    internal void Box(Vector2 corner, Vector2 size, float radius, Brush brush) =>
        Slices(corner, size, atlas.Face(Radius(size, radius) * Unit), float.MaxValue, brush, hollow: false);

    /// <summary>A line along the inside of a rectangle's edge. One thinner than a pixel is drawn one pixel wide and fainter.</summary>
    public void Outline(Vector2 corner, Vector2 size, float radius, float width, Color color)
    {
        float pixels = width * Unit;
        Slices(corner, size, atlas.Line(Radius(size, radius) * Unit, Math.Max(1, pixels)), float.MaxValue,
            new Brush(color.Fade(Math.Min(1, pixels))), hollow: true);
    }

    /// <summary>A soft copy of a rectangle beneath one that covers it, shifted down; or a glow around one that covers nothing.</summary>
    internal void Shadow(Vector2 corner, Vector2 size, float radius, Shadow shadow, bool covered)
    {
        radius = Radius(size, radius);
        float blur = shadow.Blur * Unit;
        var soft = atlas.Soft(
            (covered ? Math.Max(radius, Math.Min(shadow.Blur, Radius(size, shadow.Blur)) * 0.75f) : radius) * Unit, blur, !covered);
        // Only the part that looks out from under the cover is drawn.
        float inner = covered ? (shadow.Down + radius * 0.3f) * Unit + 2 : radius * Unit + 2;
        Slices(corner - new Vector2(0, shadow.Down), size, soft, inner, new Brush(shadow.Color), hollow: true);
    }

    public void Disc(Vector2 centre, float radius, Color color) =>
        Box(centre - new Vector2(radius), new(2 * radius), radius, new Brush(color));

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
            Join(middle, middle + 1 + i, middle + 1 + (i + 1) % steps);
        }
    }

    /// <summary>Two rings round a clear oval: one in which the colour comes, and one from there to the rectangle's edge.</summary>
    internal void Vignette(Vector2 corner, Vector2 size, float clear, float solid, Color color)
    {
        const int steps = 48;   // divisible by 8, so that the corners are among the directions
        var brush = new Brush(color);
        int first = vertices.Count;
        for (int i = 0; i < steps; i++)
        {
            var way = Direction(i * 360f / steps);
            float edge = 1 / Math.Max(Math.Abs(way.X), Math.Abs(way.Y));
            foreach (float reach in (ReadOnlySpan<float>)[Math.Min(clear, edge), Math.Min(solid, edge), edge])
                Add(brush.At(corner + (Vector2.One + way * reach) * size / 2, Math.Clamp((reach - clear) / (solid - clear), 0, 1)));
            for (int ring = 0, here = first + 3 * i, next = first + 3 * ((i + 1) % steps); ring < 2; ring++, here++, next++)
                Join(here, here + 1, next + 1, here, next + 1, next);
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
            if (i >= 0) Join(first - 2, first - 1, first + 1, first - 2, first + 1, first);
        }
    }

    /// <summary>A part of a ring. Degrees count clockwise from the top; the ends are round.</summary>
    public void Arc(Vector2 centre, float radius, float thickness, float start, float sweep, Color color)
    {
        if (sweep == 0 || radius <= 0) return;
        int steps = Math.Max(2, (int)MathF.Ceiling(MathF.Abs(sweep) / 360 * MathF.Max(12, 8 * MathF.Sqrt(radius * Unit))));
        for (int i = 0; i <= steps; i++)
        {
            var outwards = Direction(90 - start - sweep * i / steps);
            Section(centre + outwards * (radius - thickness / 2), outwards, thickness, color, i > 0);
        }
        if (MathF.Abs(sweep) >= 360) return;
        foreach (float end in (ReadOnlySpan<float>)[start, start + sweep])
            Disc(centre + Direction(90 - end) * (radius - thickness / 2), thickness / 2, color);
    }

    /// <summary>What two discs have in common; they must overlap, and neither may lie in the other.</summary>
    public void Lens(Vector2 first, float firstRadius, Vector2 second, float secondRadius, Color color)
    {
        float apart = Vector2.Distance(first, second), half = 0.5f / Unit;
        float towards = float.RadiansToDegrees(MathF.Atan2(second.Y - first.Y, second.X - first.X));
        int inner = vertices.Count, count = 0;
        var brush = new Brush(color);
        Side(first, firstRadius, towards, secondRadius);
        Side(second, secondRadius, towards + 180, firstRadius);
        for (int i = 1; i < count - 1; i++) Join(inner, inner + 2 * i, inner + 2 * i + 2);
        for (int i = 0; i < count; i++)
        {
            int here = inner + 2 * i, next = inner + 2 * ((i + 1) % count);
            Join(here, here + 1, next + 1, here, next + 1, next);
        }

        // The part of one edge that lies in the other disc, each point once inside and once outside of the soft edge
        void Side(Vector2 centre, float radius, float middle, float other)
        {
            float cosine = (apart * apart + radius * radius - other * other) / (2 * apart * radius);
            float reach = float.RadiansToDegrees(MathF.Acos(Math.Clamp(cosine, -1, 1)));
            int steps = Math.Clamp((int)MathF.Ceiling(reach / 30 * MathF.Sqrt(radius * Unit)), 2, 48);
            for (int i = 0; i <= steps; i++, count++)
            {
                var out_ = Direction(middle - reach + 2 * reach * i / steps);
                Add(brush.At(centre + out_ * (radius - half)));
                Add(brush.At(centre + out_ * (radius + half), 0));
            }
        }
    }

    /// <summary>A line through points; corners are mitred, up to twice the width.</summary>
    public void Line(ReadOnlySpan<Vector2> points, float width, Color color)
    {
        for (int i = 0; i < points.Length; i++)
        {
            var before = i > 0 ? Vector2.Normalize(points[i] - points[i - 1]) : default;
            var after = i < points.Length - 1 ? Vector2.Normalize(points[i + 1] - points[i]) : before;
            if (i == 0) before = after;
            var along = before + after;
            along = along.LengthSquared() < 0.01f ? after : Vector2.Normalize(along);
            float stretch = 1 / Math.Max(0.5f, Vector2.Dot(along, after));
            Section(points[i], new Vector2(-along.Y, along.X) * stretch, width, color, i > 0);
        }
    }

    /// <summary>A plain rectangle without a soft edge.</summary>
    internal void Block(Vector2 low, Vector2 high, Color color) => Quad(low, high, default, default, color.Premultiplied);

    internal void Quad(Vector2 low, Vector2 high, Vector2 placeLow, Vector2 placeHigh, uint color)
    {
        int first = Add(new(new(low, 0), color, placeLow));
        Add(new(new(high.X, low.Y, 0), color, new(placeHigh.X, placeLow.Y)));
        Add(new(new(high, 0), color, placeHigh));
        Add(new(new(low.X, high.Y, 0), color, new(placeLow.X, placeHigh.Y)));
        Join(first, first + 1, first + 2, first, first + 2, first + 3);
    }

    /// <summary>Nine parts: the picture of a corner and its mirror images, with the edges and the middle drawn out between them.</summary>
    /// <param name="inner">How far in the corners reach at most, in pixels.</param>
    void Slices(Vector2 corner, Vector2 size, in Atlas.Corner picture, float inner, Brush brush, bool hollow)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        var entry = picture.Entry;
        float texel = (entry.PlaceHigh.X - entry.PlaceLow.X) / entry.Width;
        var start = new Vector2(entry.PlaceLow.X, entry.PlaceHigh.Y);
        // Beyond the middle of the last pixel lies a neighbour's picture.
        inner = Math.Min(inner, (entry.Width - 0.5f) * picture.Pixel - picture.Outside);
        float outside = picture.Outside / Unit, wide = Math.Min(inner / Unit, size.X / 2), high = Math.Min(inner / Unit, size.Y / 2);
        int first = vertices.Count;
        for (int row = 0; row < 4; row++)
        {
            for (int column = 0; column < 4; column++)
            {
                // Lengths from the nearer edge; outside the rectangle below 0.
                float x = column is 0 or 3 ? -outside : wide, y = row is 0 or 3 ? -outside : high;
                var point = corner + new Vector2(column < 2 ? x : size.X - x, row < 2 ? y : size.Y - y);
                var place = start + (new Vector2(x, y) * Unit + new Vector2(picture.Outside)) / picture.Pixel * texel;
                Add(brush.At(point) with { Place = place });
            }
        }
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                bool empty = row == 1 && size.Y - 2 * high < 0.001f || column == 1 && size.X - 2 * wide < 0.001f;
                if (empty || hollow && row == 1 && column == 1) continue;
                int a = first + row * 4 + column;
                Join(a, a + 1, a + 5, a, a + 5, a + 4);
            }
        }
    }

    /// <summary>Four points across a line, joined to the four before them.</summary>
    void Section(Vector2 middle, Vector2 across, float width, Color color, bool join)
    {
        float half = 0.5f / Unit, side = Math.Max(width / 2, half), strength = Math.Min(1, width * Unit);
        var brush = new Brush(color);
        int first = Add(brush.At(middle + across * (side + half), 0));
        Add(brush.At(middle + across * (side - half), strength));
        Add(brush.At(middle - across * (side - half), strength));
        Add(brush.At(middle - across * (side + half), 0));
        if (!join) return;
        for (int i = first; i < first + 3; i++) Join(i - 4, i - 3, i + 1, i - 4, i + 1, i);
    }

    /// <summary>Triangles, by three corners each.</summary>
    void Join(params ReadOnlySpan<int> corners) => indices.AddRange(corners);

    int Add(Vertex vertex)
    {
        vertices.Add(vertex);
        return vertices.Count - 1;
    }

    /// <summary>The radius that fits. A size can be negative: while a page is made, it may have no width to take margins from.</summary>
    static float Radius(Vector2 size, float radius) => Math.Clamp(radius, 0, Math.Max(0, Math.Min(size.X, size.Y) / 2));

    /// <summary>Degrees counter-clockwise from the right.</summary>
    static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(cos, sin);
    }
}
