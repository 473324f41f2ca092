using System.Numerics;

namespace Engine;

/// <summary>
/// The upper left corner of a rounded rectangle as a picture of how far each pixel is covered. The other corners are its mirror images,
/// and the edges go on from its last pixels.
/// </summary>
/// <param name="Outside">How far it reaches out of the rectangle, in pixels of the screen.</param>
/// <param name="Pixel">The size of one of its pixels on the screen: soft ones need fewer.</param>
sealed record CornerPicture(int Size, float Outside, float Pixel, byte[] Coverage)
{
    /// <summary>Soft pictures need no more pixels than this.</summary>
    const int Finest = 32;

    /// <summary>The surface, with smooth edges.</summary>
    public static CornerPicture Face(float radius) =>
        Draw((int)MathF.Ceiling(radius) + 3, 1, 1, point => Edge(Depth(point, 0, radius)));

    /// <summary>A line along the inside of the edge.</summary>
    public static CornerPicture Line(float radius, float width) => Draw((int)MathF.Ceiling(MathF.Max(radius, width)) + 3, 1, 1,
        point => Edge(Depth(point, 0, radius)) - Edge(Depth(point, width, MathF.Max(radius - width, 0))));

    /// <summary>A shadow or glow: it fades over the blur to both sides of the edge, or only outwards.</summary>
    public static CornerPicture Soft(float radius, float blur, bool outwards)
    {
        float pixel = MathF.Max(1, (2 * blur + radius) / Finest);
        return Draw((int)MathF.Ceiling((2 * blur + radius) / pixel) + 2, blur, pixel, point =>
        {
            float depth = Depth(point, 0, radius), part = Math.Clamp((depth + blur) / (2 * blur), 0, 1);
            return outwards && depth > pixel ? 0 : part * part * (3 - 2 * part);
        });
    }

    /// <summary>All of a small bar with round ends, in the middle of a picture of an even size.</summary>
    public static CornerPicture Tick(Vector2 size)
    {
        int half = (int)MathF.Ceiling(MathF.Max(size.X, size.Y) / 2);
        return Draw(2 * half, half, 1, point => Edge(Depth(size / 2 - Vector2.Abs(point), 0, MathF.Min(size.X, size.Y) / 2)));
    }

    static CornerPicture Draw(int size, float outside, float pixel, Func<Vector2, float> coverage)
    {
        byte[] picture = new byte[size * size];
        for (int i = 0; i < picture.Length; i++)
            picture[i] = (byte)(255 * coverage(new Vector2(i % size + 0.5f, i / size + 0.5f) * pixel - new Vector2(outside)) + 0.5f);
        return new(size, outside, pixel, picture);
    }

    static float Edge(float depth) => Math.Clamp(depth + 0.5f, 0, 1);

    /// <summary>How far a point lies inside the edge, or inside a line at a distance from it; below 0 outside.</summary>
    static float Depth(Vector2 point, float inset, float radius)
    {
        point -= new Vector2(inset);
        return point.X < radius && point.Y < radius ? radius - Vector2.Distance(point, new(radius)) : MathF.Min(point.X, point.Y);
    }
}
