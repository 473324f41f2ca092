/*
 * Draws two glows, five sparks and a patch of light on the floor. The look stays the same from
 * shot to shot, since angles and lengths depend only on the index; part is not used, so nothing
 * fades.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>The fire before the blaster's muzzle.</summary>
public sealed class MuzzleFlash() : TimedEffect(0.05f)
{
    protected override void Show(Sight sight, float part)
    {
        var effects = sight.Effects;
        // Seen from the wheelhouse it would hide the target
        float size = Node.GetInParents<RobotModel>()?.Inside == sight.Camera ? 0.3f : 1;
        var forward = Node.Forward;
        var center = Node.WorldPosition + forward * 0.05f;
        effects.Glow(center, 0.17f * size, new Vector3(1, 0.58f, 0.22f) * 0.8f);
        effects.Glow(center, 0.06f * size, new(1, 0.92f, 0.7f));
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + 0.6f);
            // Sideways 1.2 to forward 1 puts the sparks on a cone about 50 degrees from the axis.
            var way = Vector3.Normalize(forward + (Node.Right * cos + Node.Up * sin) * 1.2f);
            effects.Spark(center, way * (0.12f + 0.07f * Sparks.Noise(i)) * size, 0.03f * size, new(1, 0.75f, 0.4f));
        }
        float lit = 0.55f * size;
        effects.Disc(center with { Y = 0.012f }, Vector3.UnitX * lit, Vector3.UnitZ * lit, Color.Light(new(0.36f, 0.21f, 0.09f)), 0);
    }
}
