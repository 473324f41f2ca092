using System.Numerics;

namespace Wheelhouse.Virtual;

/// <summary>A thing that the robot sees now.</summary>
/// <param name="Distance">Metres from the camera to its centre.</param>
public readonly record struct Sighting(Thing Thing, PictureBox Box, float Distance);

/// <summary>A rectangle in the camera's picture: its centre and size in fractions of the picture, y downward.</summary>
public readonly record struct PictureBox(Vector2 Center, Vector2 Size)
{
    /// <summary>The part of a rectangle that lies in the picture.</summary>
    public static PictureBox Clipped(Vector2 min, Vector2 max)
    {
        min = Vector2.Clamp(min, Vector2.Zero, Vector2.One);
        max = Vector2.Clamp(max, Vector2.Zero, Vector2.One);
        return new((min + max) / 2, max - min);
    }

    public bool IsEmpty => Size.X <= 0 || Size.Y <= 0;

    public bool Contains(Vector2 point, float margin = 0) =>
        Math.Abs(point.X - Center.X) <= Size.X / 2 + margin && Math.Abs(point.Y - Center.Y) <= Size.Y / 2 + margin;
}
