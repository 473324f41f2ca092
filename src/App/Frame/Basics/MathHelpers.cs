using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Angles that know their direction, and colours as text.</summary>
public static class MathHelpers
{
    /// <summary>Degrees from a to b about an axis, -180 to 180.</summary>
    public static float AngleSigned(Vector3 a, Vector3 b, Vector3 axis) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Dot(axis, Vector3.Cross(a, b)), Vector3.Dot(a, b)));

    /// <summary>Degrees from a to b, counter-clockwise above 0; opposite directions are -180 apart.</summary>
    public static float AngleSigned(Vector2 a, Vector2 b)
    {
        float turn = a.X * b.Y - a.Y * b.X;
        float angle = float.RadiansToDegrees(MathF.Atan2(MathF.Abs(turn), Vector2.Dot(a, b)));
        return turn > 0 ? angle : -angle;
    }

    /// <summary>"#ff7f00ff": red, green, blue and opacity.</summary>
    public static string Color2String(Color color) => $"#{color.R:x2}{color.G:x2}{color.B:x2}{color.A:x2}";

    /// <summary>Reads a colour from "#ff7f00ff". Without the last pair it is opaque.</summary>
    public static Color String2Color(string text)
    {
        int length = text.Length == 9 ? 9 : 7;
        return Color.Parse(text.Length < length ? text : $"#{text[1..length]}");
    }
}
