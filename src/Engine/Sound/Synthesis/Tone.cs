namespace Engine.Synthesis;

/// <summary>A sine bent by a second sine. High tones are bent less, so that they never get sharp.</summary>
struct Tone(double ratio, double bend, double pitch)
{
    readonly double bend = bend * Math.Sqrt(440 / pitch) / Math.Tau;
    double turns;

    /// <summary>The next sample. The strength, from 0 to 1, bends the tone too: it gets rounder as it fades.</summary>
    public double Next(double pitch, double strength)
    {
        double sample = Sine(turns + bend * strength * Sine(ratio * turns));
        turns += pitch / Mixer.Rate;
        return sample * strength;
    }

    /// <summary>The sine of so many turns, a few times faster than Math.Sin and right to seven digits.</summary>
    static double Sine(double turns)
    {
        turns -= Math.Round(turns);
        double x = Math.Tau * Math.CopySign(0.25 - Math.Abs(Math.Abs(turns) - 0.25), turns), y = x * x;
        return x * (1 - y * (1 / 6.0 - y * (1 / 120.0 - y * (1 / 5040.0 - y * (1 / 362880.0 - y / 39916800)))));
    }
}
