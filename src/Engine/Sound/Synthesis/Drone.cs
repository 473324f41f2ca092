namespace Engine.Synthesis;

/// <summary>A source that sounds throughout a loop, weaker and stronger so many times a second.</summary>
public sealed record Drone(Source Source, double Pitch, double Pulse, double Depth)
{
    internal void AddTo(double[] samples, int number)
    {
        double level = Decibels.ToFactor(Source.Level);
        var tone = new Tone(Source.Ratio, Source.Bend, Pitch);
        var noise = new Noise(number, Source.Ratio);
        if (Source.IsNoise)
        {
            // Its filters already ring when the loop begins, as they will when it begins again.
            for (int i = 0; i < samples.Length; i++) noise.Next(Pitch);
            noise.Restart();
        }
        for (int i = 0; i < samples.Length; i++)
        {
            double beat = 1 - Depth * (1 - Math.Cos(Math.Tau * Pulse * i / Mixer.Rate)) / 2;
            samples[i] += level * beat * (Source.IsNoise ? noise.Next(Pitch) : tone.Next(Pitch, 1));
        }
    }
}
