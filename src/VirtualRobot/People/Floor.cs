using System.Numerics;

namespace Wheelhouse.Virtual;

/// <summary>Points on the arena's floor, as x and z.</summary>
static class Floor
{
    public static Vector2 OnFloor(this Vector3 point) => new(point.X, point.Z);

    public static Vector3 AtHeight(this Vector2 point, float height) => new(point.X, height, point.Y);

    /// <summary>Degrees to the right of the arena's front.</summary>
    public static float Heading(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));

    public static Vector2 Direction(float heading)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(heading));
        return new(sin, cos);
    }

    /// <summary>The direction from one point to another; zero where they are the same.</summary>
    public static Vector2 Toward(this Vector2 from, Vector2 to) => from == to ? default : Vector2.Normalize(to - from);

    public static Vector2 RightOf(Vector2 way) => new(way.Y, -way.X);

    /// <summary>Whether going this way closes in on something that is already within a distance.</summary>
    public static bool RunsInto(this Vector2 from, Vector2 way, Vector2 other, float distance) =>
        Vector2.Distance(from, other) < distance && Vector2.Dot(way, other - from) > 0;
}
