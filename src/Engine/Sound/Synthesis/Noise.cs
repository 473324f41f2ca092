namespace Engine.Synthesis;

/// <summary>A band of noise, as strong as a tone of the same level. The same number gives the same noise.</summary>
struct Noise(int number, double narrowness)
{
    uint state = Start(number);
    double pitch, tuned, strength;
    Filter first, second;

    public double Next(double pitch)
    {
        if (pitch != this.pitch)
        {
            this.pitch = pitch;
            tuned = Filter.Tune(pitch);
            strength = Math.Sqrt(3 * Mixer.Rate * narrowness / (Math.PI * pitch));
        }
        state = 1664525 * state + 1013904223;
        double white = state / 2147483648.0 - 1;
        return strength * second.Next(first.Next(white, tuned, narrowness).Band, tuned, narrowness).Band;
    }

    /// <summary>Begins the same noise again, but keeps its filters ringing.</summary>
    public void Restart() => state = Start(number);

    static uint Start(int number) => 7919 * (uint)number;
}
