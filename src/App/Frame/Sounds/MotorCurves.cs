namespace Wheelhouse.Frame;

/// <summary>How loud and how high (in semitones) a robot's motors sound. All that goes in runs from 0 to 1.</summary>
static class MotorCurves
{
    public static (float Volume, float Semitones) Motor(float speed) =>
        (speed < 0.02f ? 0 : (0.25f + 0.45f * speed) * MathF.Min(1, speed / 0.1f), -12 + 24 * MathF.Pow(speed, 0.7f));

    public static (float Volume, float Semitones) Roll(float speed) => (0.7f * speed, -6 + 12 * speed);

    public static (float Volume, float Semitones) Slip(float slip, float speed)
    {
        // A little slip is part of every bend and stays silent.
        float squeal = Math.Clamp((slip - 0.15f) / 0.6f, 0, 1);
        return (0.6f * MathF.Pow(squeal, 1.5f) * MathF.Min(1, 3 * speed), -3 + 6 * squeal);
    }

    public static (float Volume, float Semitones) Gimbal(float turning) => (0.35f * MathF.Sqrt(turning), -5 + 12 * turning);
}
