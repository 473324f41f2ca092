using Engine;

namespace Wheelhouse.Frame;

/// <summary>How loud sounds, motors and music are: as the user set them, and stepping back for what matters more.</summary>
public sealed class SoundLevels
{
    const float Down = 0.03f, Up = 0.3f;

    internal Fader EffectsFader { get; } = new();
    internal Fader MotorsFader { get; } = new();
    internal Fader MusicFader { get; } = new();

    Smoothed motors = new(Up, Down, 1), music = new(Up, Down, 1);

    /// <summary>Positions of sliders, from 0 to 1.</summary>
    public float Effects { get; set; } = 1;
    public float Motors { get; set; } = 1;
    public float Music { get; set; } = 1;

    /// <summary>Takes the decibels to which motors and music step back now; motors may have to be silent.</summary>
    internal void Step(float dt, (float Music, float Motors) ducking, bool silentMotors)
    {
        // Squared, so that half the way of a slider sounds like half.
        EffectsFader.Volume = Effects * Effects;
        MotorsFader.Volume = Motors * Motors * motors.Step(silentMotors ? 0 : Decibels.ToFactor(ducking.Motors), dt);
        MusicFader.Volume = Music * Music * music.Step(Decibels.ToFactor(ducking.Music), dt);
    }
}
