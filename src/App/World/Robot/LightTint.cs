using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>How the robot's light colours are shown: on a screen pure red and blue look dull.</summary>
public static class LightTint
{
    /// <summary>The lights of persons. They must be told apart at a glance.</summary>
    public static readonly Color[] Players =
    [
        .. new[] { "#FF0100", "#14FFF7", "#FF7E00", "#26E256", "#0055FF", "#BE3CFF", "#FFDC00", "#FF2578" }.Select(Color.Parse),
    ];

    static readonly (Color Light, Vector3 Screen)[] known =
    [
        (new(255, 0, 0), new(1, 0.30f, 0.20f)), (Players[0], new(1, 0.30f, 0.20f)), (new(0, 255, 0), new(0.25f, 0.95f, 0.45f)),
        (new(0, 0, 255), new(0.16f, 0.52f, 1)), (Color.From(Palette.Teal), new(0.20f, 0.95f, 0.86f)),
        (Color.From(Palette.Red), new(1, 0.30f, 0.20f)), (Color.From(Palette.Blue), new(0.16f, 0.52f, 1)),
    ];

    /// <summary>The colour of a light's face and of the glow round it.</summary>
    public static (Vector3 Face, Vector3 Glow) Of(Color light)
    {
        var tint = Screen(light);
        return Players.Contains(light with { A = 255 })
            ? (tint * 0.75f, tint * 0.42f)
            : (Vector3.Lerp(tint, Vector3.One, 0.62f), tint * 0.36f);
    }

    public static Vector3 Screen(Color light)
    {
        light = light with { A = 255 };
        foreach (var (color, screen) in known)
            if (color == light) return screen;
        return Vector3.Lerp(light.Rgb, Vector3.One, 0.16f);
    }
}
