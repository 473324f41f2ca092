using System.Numerics;

namespace Engine;

/// <summary>Values between two others of the same kind.</summary>
static class Blend
{
    public static bool CanBlend(object? a, object? b) =>
        a is not null && b?.GetType() == a.GetType() && a is float or Vector2 or Vector3 or Color;

    public static object Between(object a, object b, float t) => (a, b) switch
    {
        (float from, float to) => float.Lerp(from, to, t),
        (Vector2 from, Vector2 to) => Vector2.Lerp(from, to, t),
        (Vector3 from, Vector3 to) => Vector3.Lerp(from, to, t),
        (Color from, Color to) => Color.Mix(from, to, t),
        _ => b,
    };
}
