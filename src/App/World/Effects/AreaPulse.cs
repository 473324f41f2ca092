using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The ring that carries a skill to all robots around, on the floor round its robot.</summary>
public sealed class AreaPulse() : TimedEffect(0.5f)
{
    const float Height = 0.22f;

    protected override void Show(Sight sight, float part)
    {
        var effects = sight.Effects;
        float radius = 0.2f + 1.3f * part, fade = 1 - part * part * part;
        var robot = Node.GetInParents<RobotModel>()?.Node ?? Node;
        var center = robot.WorldPosition + new Vector3(0, 0.015f, 0);
        uint bright = Color.Light(NarrowBeam.Violet * 0.8f * fade);
        effects.Ring(center, Vector3.UnitX, Vector3.UnitZ, Math.Max(0, radius - 0.30f), radius, 0, bright, 36);
        effects.Curtain(center, radius, Height, Color.Light(NarrowBeam.Violet * 0.4f * fade), 0, 36);
    }
}
