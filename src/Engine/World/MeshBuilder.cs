using System.Numerics;

namespace Engine;

/// <summary>One height of a shape: how far its outline is drawn in (lofts) or how wide it is (turned shapes).</summary>
/// <param name="Color">The colour of the band below it.</param>
public readonly record struct Level(float Height, float Width, Vector3 Color);

/// <summary>Makes bodies out of four shapes: boxes, lofts, turned and flat ones.</summary>
public sealed class MeshBuilder
{
    readonly List<Vector3> positions = [], normals = [], colors = [];
    readonly List<int> indices = [];

    public Mesh Build()
    {
        var shade = new float[positions.Count];
        Array.Fill(shade, 1);
        return new([.. positions], [.. normals], [.. colors], shade, [.. indices]);
    }

    /// <summary>A box round its place. Bevel draws the upper and lower edges in, cut takes the upright corners off at 45 degrees.</summary>
    public void Box(in Matrix4x4 place, float width, float height, float depth, Vector3 color, float bevel = 0, float cut = 0,
        Vector3? top = null)
    {
        float y = height / 2;
        ReadOnlySpan<Level> levels = bevel == 0
            ? [new(-y, 0, color), new(y, 0, color)]
            : [new(-y, bevel, color), new(bevel - y, 0, color), new(y - bevel, 0, color), new(y, bevel, color)];
        Loft(place, Outline.Rectangle(width, depth, cut), levels, color, top ?? color);
    }

    /// <summary>An outline in x and z drawn up through levels, with flat faces. Without a colour an end stays open.</summary>
    public void Loft(in Matrix4x4 place, ReadOnlySpan<Vector2> outline, ReadOnlySpan<Level> levels, Vector3? bottom = null,
        Vector3? top = null)
    {
        var below = Raised(outline, levels[0], place);
        if (bottom is { } lowest) Face(below, lowest);
        foreach (var level in levels[1..])
        {
            var above = Raised(outline, level, place);
            for (int i = 0; i < outline.Length; i++)
            {
                int next = (i + 1) % outline.Length;
                Face([below[i], above[i], above[next], below[next]], level.Color);
            }
            below = above;
        }
        if (top is not { } highest) return;
        Array.Reverse(below);
        Face(below, highest);
    }

    /// <summary>A shape turned round the y axis: smooth round it, sharp between its levels. Without a colour an end stays open.</summary>
    public void Turned(in Matrix4x4 place, int sides, ReadOnlySpan<Level> levels, Vector3? start = null, Vector3? end = null)
    {
        if (start is { } first) Face(Raised(Outline.Round(sides, levels[0].Width), levels[0] with { Width = 0 }, place), first);
        for (int i = 1; i < levels.Length; i++) Band(place, sides, levels[i - 1], levels[i]);
        if (end is not { } last) return;
        var outline = Raised(Outline.Round(sides, levels[^1].Width), levels[^1] with { Width = 0 }, place);
        Array.Reverse(outline);
        Face(outline, last);
    }

    /// <summary>An outline in x and y that looks along −z.</summary>
    public void Flat(in Matrix4x4 place, ReadOnlySpan<Vector2> outline, Vector3 color)
    {
        var corners = new Vector3[outline.Length];
        for (int i = 0; i < outline.Length; i++) corners[^(i + 1)] = Vector3.Transform(new(outline[i], 0), place);
        Face(corners, color);
    }

    /// <summary>A flat convex face; its corners run clockwise for those who look at it.</summary>
    public void Face(ReadOnlySpan<Vector3> corners, Vector3 color)
    {
        var normal = Vector3.Zero;
        for (int i = 2; i < corners.Length; i++) normal += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        normal = Vector3.Normalize(normal);
        int start = positions.Count;
        foreach (var corner in corners) Add(corner, normal, color);
        for (int i = 2; i < corners.Length; i++) indices.AddRange([start, start + i - 1, start + i]);
    }

    /// <summary>A flat convex face with a colour for each corner.</summary>
    public void Face(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> tones)
    {
        Face(corners, default(Vector3));
        for (int i = 1; i <= tones.Length; i++) colors[^i] = tones[^i];
    }

    void Band(in Matrix4x4 place, int sides, Level below, Level above)
    {
        // The slope of the band gives its normal, outward and up
        var slope = Vector2.Normalize(new(above.Height - below.Height, below.Width - above.Width));
        int start = positions.Count;
        foreach (var direction in Outline.Round(sides, 1))
        {
            var normal = Vector3.TransformNormal(new(direction.X * slope.X, slope.Y, direction.Y * slope.X), place);
            Add(Vector3.Transform(new(direction.X * below.Width, below.Height, direction.Y * below.Width), place), normal, above.Color);
            Add(Vector3.Transform(new(direction.X * above.Width, above.Height, direction.Y * above.Width), place), normal, above.Color);
        }
        for (int i = 0; i < sides; i++)
        {
            int here = start + i * 2, next = start + (i + 1) % sides * 2;
            if (above.Width > 0) indices.AddRange([here, here + 1, next + 1]);
            if (below.Width > 0) indices.AddRange([here, next + 1, next]);
        }
    }

    void Add(Vector3 position, Vector3 normal, Vector3 color)
    {
        positions.Add(position);
        normals.Add(normal);
        colors.Add(color);
    }

    static Vector3[] Raised(ReadOnlySpan<Vector2> outline, Level level, in Matrix4x4 place)
    {
        var inset = Outline.Inset(outline, level.Width);
        var raised = new Vector3[inset.Length];
        for (int i = 0; i < inset.Length; i++) raised[i] = Vector3.Transform(new(inset[i].X, level.Height, inset[i].Y), place);
        return raised;
    }
}
