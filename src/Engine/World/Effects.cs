using System.Numerics;

namespace Engine;

/// <summary>
/// Lights, shadows and marks: flat triangles drawn after all bodies. Colours come from <see cref="Color.Light"/>:
/// opacity 0 adds light, 1 covers, black with some opacity shades.
/// </summary>
public sealed class Effects
{
    /// <summary>Where lights lie that would sink into the floor.</summary>
    const float Floor = 0.012f;

    /// <summary>The triangles of <see cref="Soft"/>: the middle, then for each corner its own rim and the one to the next corner.</summary>
    static readonly int[] softIndices =
    [
        0, 4, 8, 0, 8, 12,
        .. Enumerable.Range(0, 4).SelectMany(i => (int[])[4 * i, 4 * i + 1, 4 * i + 2, 4 * i, 4 * i + 2, 4 * i + 3,
            4 * i, 4 * i + 3, (4 * i + 5) % 16, 4 * i, (4 * i + 5) % 16, (4 * i + 4) % 16]),
    ];

    public Triangles Triangles { get; } = new();

    /// <summary>Where the picture is taken from; what faces the eye needs it.</summary>
    public Vector3 Eye { get; private set; }

    public Vector3 Right { get; private set; } = Vector3.UnitX;
    public Vector3 Up { get; private set; } = Vector3.UnitY;

    /// <summary>Starts a new picture.</summary>
    public void Begin(Vector3 eye, Vector3 right, Vector3 up)
    {
        Triangles.Clear();
        Eye = eye;
        Right = right;
        Up = up;
    }

    /// <summary>Light round a point that falls to nothing at its rim.</summary>
    public void Glow(Vector3 center, float radius, Vector3 color, int sides = 12) =>
        Round(center, radius, Color.Light(color * Fade(Vector3.Distance(Eye, center))), sides);

    /// <summary>Dust or smoke round a point.</summary>
    public void Puff(Vector3 center, float radius, Vector3 color, float opacity) =>
        Round(center, radius, Color.Light(color * opacity, opacity), 8);

    void Round(Vector3 center, float radius, uint color, int sides)
    {
        // Towards the eye, so that the body that shines doesn't cut it off; smaller, so that it looks the same
        var way = Eye - center;
        float pull = Math.Min(0.8f * radius / way.Length(), 0.5f);
        center += way * pull;
        radius *= 1 - pull;
        foreach (ref var corner in Fan(sides, color, 0, center, Right * radius, Up * radius))
            if (corner.Position.Y < Floor) corner = corner with { Position = corner.Position with { Y = Floor } };
    }

    /// <summary>Added light gets weaker with the distance, as the fog takes it.</summary>
    public float Fade(float distance) => 1 - 0.75f * Math.Clamp((distance - 3) / 20, 0, 1);

    /// <summary>A round face, its colour running from the middle to the rim.</summary>
    public void Disc(Vector3 center, Vector3 right, Vector3 up, uint middle, uint rim, int sides = 12) =>
        Fan(sides, middle, rim, center, right, up);

    /// <summary>A flat band between two radii.</summary>
    public void Ring(Vector3 center, Vector3 right, Vector3 up, float inside, float outside, uint inner, uint outer, int sides = 24)
    {
        var corners = Triangles.AddVertices(2 * (sides + 1), out int start);
        for (int i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            var direction = right * cos + up * sin;
            corners[2 * i] = new(center + direction * inside, inner, default);
            corners[2 * i + 1] = new(center + direction * outside, outer, default);
        }
        Band(start, sides);
    }

    /// <summary>An upright wall round a point.</summary>
    public void Curtain(Vector3 center, float radius, float height, uint foot, uint top, int sides)
    {
        var corners = Triangles.AddVertices(2 * (sides + 1), out int start);
        for (int i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            var at = center + new Vector3(cos * radius, 0, sin * radius);
            corners[2 * i] = new(at, foot, default);
            corners[2 * i + 1] = new(at with { Y = at.Y + height }, top, default);
        }
        Band(start, sides);
    }

    /// <summary>A line that turns its width to the eye.</summary>
    public void Line(Vector3 from, Vector3 to, float fromWidth, float toWidth, uint fromColor, uint toColor)
    {
        var across = Vector3.Cross(to - from, Eye - from);
        if (across == default) return;
        across = Vector3.Normalize(across);
        Vector3 here = across * fromWidth / 2, there = across * toWidth / 2;
        Quad(from - here, to - there, to + there, from + here, fromColor, toColor);
    }

    /// <summary>A face with four corners; the first and the last have one colour, the others another.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, uint first, uint second)
    {
        var corners = Triangles.AddVertices(4, out int start);
        corners[0] = new(a, first, default);
        corners[1] = new(b, second, default);
        corners[2] = new(c, second, default);
        corners[3] = new(d, first, default);
        ((ReadOnlySpan<int>)[start, start + 1, start + 2, start, start + 2, start + 3]).CopyTo(Triangles.AddIndices(6));
    }

    /// <summary>A convex outline in x and y, put where it belongs.</summary>
    public void Flat(in Matrix4x4 place, ReadOnlySpan<Vector2> outline, uint color)
    {
        var corners = Triangles.AddVertices(outline.Length, out int start);
        for (int i = 0; i < outline.Length; i++) corners[i] = new(Vector3.Transform(new(outline[i], 0), place), color, default);
        var indices = Triangles.AddIndices(3 * (outline.Length - 2));
        for (int i = 0; i < outline.Length - 2; i++)
        {
            indices[3 * i] = start;
            indices[3 * i + 1] = start + i + 1;
            indices[3 * i + 2] = start + i + 2;
        }
    }

    /// <summary>A rectangle in x and z with a rim that fades out, its corners round.</summary>
    public void Soft(in Matrix4x4 place, float width, float depth, float rim, uint color)
    {
        // Each corner has three points on the outer edge: beside it, across, and above or below it
        var corners = Triangles.AddVertices(16, out int start);
        for (int i = 0; i < 4; i++)
        {
            int x = i is 0 or 3 ? 1 : -1, z = i < 2 ? 1 : -1;
            var corner = new Vector3(x * width / 2, 0, z * depth / 2);
            Vector3 aside = new(x * rim, 0, 0), along = new(0, 0, z * rim);
            var (first, last) = i % 2 == 0 ? (aside, along) : (along, aside);
            corners[4 * i] = new(Vector3.Transform(corner, place), color, default);
            corners[4 * i + 1] = new(Vector3.Transform(corner + first, place), 0, default);
            corners[4 * i + 2] = new(Vector3.Transform(corner + (first + last) * 0.7071f, place), 0, default);
            corners[4 * i + 3] = new(Vector3.Transform(corner + last, place), 0, default);
        }
        var indices = Triangles.AddIndices(softIndices.Length);
        for (int i = 0; i < indices.Length; i++) indices[i] = start + softIndices[i];
    }

    Span<Vertex> Fan(int sides, uint middle, uint rim, Vector3 center, Vector3 right, Vector3 up)
    {
        var corners = Triangles.AddVertices(sides + 1, out int start);
        var indices = Triangles.AddIndices(3 * sides);
        corners[0] = new(center, middle, default);
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            corners[i + 1] = new(center + right * cos + up * sin, rim, default);
            indices[3 * i] = start;
            indices[3 * i + 1] = start + 1 + i;
            indices[3 * i + 2] = start + 1 + (i + 1) % sides;
        }
        return corners;
    }

    void Band(int start, int count)
    {
        var indices = Triangles.AddIndices(6 * count);
        for (int i = 0; i < count; i++)
        {
            int at = start + 2 * i;
            ((ReadOnlySpan<int>)[at, at + 1, at + 3, at, at + 3, at + 2]).CopyTo(indices[(6 * i)..]);
        }
    }
}
