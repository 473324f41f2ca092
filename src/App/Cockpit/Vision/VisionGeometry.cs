using System.Numerics;
using Wheelhouse.Bridge;

namespace Wheelhouse.Cockpit;

/// <summary>Measures of the rectangles that the robot's vision reports.</summary>
public static class VisionGeometry
{
    /// <summary>The centre as boxes take it: from the picture's middle, y up.</summary>
    public static Vector2 Position(this ZylVisionRect rect) => new(rect.X - 0.5f, 0.5f - rect.Y);

    public static Vector2 Size(this ZylVisionRect rect) => new(rect.Width, rect.Height);

    public static float Area(this ZylVisionRect rect) => rect.Width * rect.Height;

    /// <summary>The area that two rectangles share; never positive when they are apart.</summary>
    public static float IntersectionRegionArea(ZylVisionRect a, ZylVisionRect b)
    {
        var shared = Vector2.Min(Corner(a, 1), Corner(b, 1)) - Vector2.Max(Corner(a, -1), Corner(b, -1));
        float area = shared.X * shared.Y;
        return shared is { X: > 0, Y: > 0 } ? area : -Math.Abs(area);
    }

    static Vector2 Corner(ZylVisionRect rect, int side) => new Vector2(rect.X, rect.Y) + side * rect.Size() / 2;
}
