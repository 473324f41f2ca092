using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Shows where a bead would fly, in dashes, and where it would land.</summary>
public sealed class AimingArc : Component, IVisible
{
    const float Dash = 0.55f;

    static readonly Vector3 color = new(0.10f, 0.78f, 0.72f);

    /// <summary>The way from the muzzle to the floor, in the world; whoever aims fills it.</summary>
    public List<Vector3> Points { get; } = [];

    public void Show(Sight sight)
    {
        var effects = sight.Effects;
        for (int i = 1; i < Points.Count; i++)
        {
            uint tone = Color.Light(color * float.Lerp(0.9f, 0.5f, (float)i / Points.Count));
            if (Points[i] == Points[i - 1]) continue;
            var end = Vector3.Lerp(Points[i - 1], Points[i], Dash);
            effects.Line(Points[i - 1], end, Width(effects, Points[i - 1]), Width(effects, end), tone, tone);
        }
        if (Points.Count == 0) return;
        uint rim = Color.Light(color * 0.6f);
        effects.Ring(Points[^1] with { Y = 0.012f }, Vector3.UnitX, Vector3.UnitZ, 0.078f, 0.09f, rim, rim);
    }

    /// <summary>Near the eye it would hide what one aims at.</summary>
    static float Width(Effects effects, Vector3 at) => 0.012f * Math.Min(1, Vector3.Distance(effects.Eye, at));
}
