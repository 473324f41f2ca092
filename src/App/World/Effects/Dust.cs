/*
 * Works out each puff from the time and its index alone, so nothing is stored between frames.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Dust behind a robot that drives fast.</summary>
static class Dust
{
    const int Puffs = 14;
    const float Life = 0.6f, Slowest = 0.8f;

    static readonly Vector3 color = new(0.80f, 0.74f, 0.66f);

    public static void Show(Effects effects, Vector3 robot, Vector3 velocity, float time)
    {
        // This also keeps a zero velocity from Normalize.
        if (velocity.Length() < Slowest) return;
        var back = -Vector3.Normalize(velocity);
        var aside = Vector3.Cross(back, Vector3.UnitY);
        for (int i = 0; i < Puffs; i++)
        {
            // The puffs are spread evenly over one life: at time 0.3, puff 0 is at age 0.5 while
            // puff 7 begins again at 0.
            float age = (time / Life + (float)i / Puffs) % 1;
            var place = robot + back * (0.16f + 0.5f * age) + aside * ((i % 2 == 0 ? -0.12f : 0.12f) + 0.04f * (Sparks.Noise(i) - 0.5f));
            effects.Puff(place with { Y = robot.Y + 0.02f + 0.11f * age }, 0.04f + 0.10f * age, color, 0.20f * (1 - age));
        }
    }
}
