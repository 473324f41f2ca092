/*
 * Draws smoke, a flickering glow and sparks, all computed from the scene's time, so there is no
 * state to reset. The node must be a child of the robot's node, whose position everything is built
 * on.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Fire and smoke over a robot without health, while its node is shown.</summary>
public sealed class KnockOut : Component, IVisible
{
    const int Puffs = 16;
    const float Rise = 2.4f;

    static readonly Vector3 fire = new(0.85f, 0.36f, 0.12f), low = new(0.30f, 0.28f, 0.28f), high = new(0.58f, 0.61f, 0.64f);

    public void Show(Sight sight)
    {
        var effects = sight.Effects;
        float time = (float)Scene.Time;
        var robot = Node.Parent!.WorldPosition;
        var center = robot + new Vector3(0, 0.20f, 0);
        for (int i = 0; i < Puffs; i++)
        {
            // Each puff rises for 2.4 seconds and starts over, a sixteenth of that apart from the
            // next.
            float age = (time / Rise + (float)i / Puffs) % 1;
            var drift = new Vector3(Sparks.Noise(i) - 0.5f, 0, Sparks.Noise(i + 16) - 0.5f) * 0.25f * age;
            var place = robot + drift + new Vector3(0, 0.22f + 0.73f * age, 0);
            effects.Puff(place, 0.07f + 0.16f * age, Vector3.Lerp(low, high, age), 0.62f * (1 - age));
        }
        // Two sines of unrelated speeds hide the repetition; the factor stays between 0.85 and
        // 1.15.
        float flicker = 1 + 0.15f * MathF.Sin(time * 31) * MathF.Sin(time * 17.3f);
        effects.Glow(center, 0.22f, fire * flicker);
        effects.Glow(center, 0.08f, new Vector3(1, 0.7f, 0.35f) * flicker);
        if (Node.Parent.Get<RobotModel>()?.Inside == sight.Camera) return;   // so close to its own lens, a spark is a wide bar
        for (int i = 0; i < 7; i++)
        {
            float age = (time * 1.7f + Sparks.Noise(i)) % 1;
            // The whole part of the sum whose fraction is the age grows by one with each rebirth.
            // A spark thus keeps its direction while it flies and gets another next time.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7 + (int)(time * 1.7f + Sparks.Noise(i)));
            var way = Vector3.Normalize(new(cos, 1.2f, sin));
            effects.Spark(center + way * 0.25f * age, way * 0.08f, 0.008f, new Vector3(1, 0.7f, 0.3f) * (1 - age));
        }
    }
}
