using System.Numerics;

namespace Wheelhouse.World;

/// <summary>Signs of life: the eyes blink, the pennant swings, the wheelhouse glances aside.</summary>
sealed class RobotLife
{
    /// <summary>The part of the eyes that stays open when they are closed.</summary>
    public const float Shut = 0.15f;

    const float BlinkTime = 0.1f, GlanceTime = 1.4f, GlanceAngle = 10;

    Vector3? last;
    float swing, blink = 3, glance = 5, side;

    /// <summary>The robot's velocity in metres a second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>How far the eyes are open.</summary>
    public float Eyes => blink < 0 ? Shut : 1;

    /// <summary>The pennant's turn in degrees.</summary>
    public float Pennant => (12 + 14 * Wind) * MathF.Sin(swing);

    /// <summary>The wheelhouse's turn in degrees.</summary>
    public float Glance { get; private set; }

    float Wind => Math.Min(1, Velocity.Length());

    public void Step(float seconds, Vector3 place, Random random)
    {
        Velocity = Vector3.Lerp(Velocity, (place - (last ?? place)) / seconds, 0.2f);
        last = place;
        swing += seconds * (2 + 6 * Wind);
        blink -= seconds;
        if (blink < -BlinkTime) blink = 3 + 3 * random.NextSingle();
        glance -= seconds;
        if (glance < -GlanceTime)
        {
            glance = 4 + 6 * random.NextSingle();
            side = random.Next(2) == 0 ? -1 : 1;
        }
        bool looks = glance < 0 && Velocity.Length() < 0.05f;
        Glance += ((looks ? side * GlanceAngle : 0) - Glance) * Math.Min(1, 6 * seconds);
    }
}
