namespace Engine.Synthesis;

/// <summary>What every sound passes at its end: a filter that takes the edge off, and its echo if it has one.</summary>
sealed class Room(Echo? echo)
{
    static readonly double edge = Filter.Tune(6000);

    /// <summary>The walls swallow what is above 1800 Hz, each time a little more.</summary>
    static readonly double walls = 1 - Math.Exp(-Math.Tau * 1800 / Mixer.Rate);

    readonly double[] line = new double[(int)Math.Round((echo?.Time ?? 0) * Mixer.Rate / 1000)];
    readonly double back = echo?.Back ?? 0, level = Decibels.ToFactor(echo?.Level ?? 0);
    Filter filter;
    double damped;
    int at;

    public double Next(double sample)
    {
        sample = filter.Next(sample, edge, 0.7).Low;
        if (line.Length == 0) return sample;
        double returned = line[at];
        damped += walls * (sample + back * returned - damped);
        line[at] = damped;
        at = (at + 1) % line.Length;
        return sample + level * returned;
    }
}
