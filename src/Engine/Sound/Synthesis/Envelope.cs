namespace Engine.Synthesis;

/// <summary>How a source of a note swells and fades, in samples. It starts and ends at exactly 0, so nothing clicks.</summary>
readonly struct Envelope(Source source, double length)
{
    readonly double rise = Math.Max(2 * Synthesiser.PerMs, length * source.Rise / 100);
    readonly double hold = length * source.Hold / 100, fall = length * source.Fall / 100;

    public double End => rise + hold + fall;

    public double At(double time)
    {
        if (time < rise)
        {
            double swell = Math.Sin(Math.PI / 2 * time / rise);
            return swell * swell;
        }
        if (time <= rise + hold) return 1;
        double left = Math.Max(0, (End - time) / fall);
        return left * left * left * left;
    }
}
