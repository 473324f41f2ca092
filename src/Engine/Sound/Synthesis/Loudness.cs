namespace Engine.Synthesis;

/// <summary>How loud people hear a sound, in LUFS.</summary>
public static class Loudness
{
    /// <summary>How long the ear adds up; a shorter sound counts with the silence after it.</summary>
    const int Ear = Mixer.Rate / 5;

    /// <summary>A sound that is played once counts by its loudest 200 ms.</summary>
    public static double OfSound(ReadOnlySpan<double> samples)
    {
        var heard = new double[samples.Length + Ear];
        samples.CopyTo(heard);
        Weigh(heard);
        double sum = 0, most = 0;
        for (int i = 0; i < heard.Length; i++)
        {
            sum += heard[i];
            if (i >= Ear) sum -= heard[i - Ear];
            most = Math.Max(most, sum);
        }
        return InLufs(most / Ear);
    }

    /// <summary>A loop counts over its whole length.</summary>
    public static double OfLoop(ReadOnlySpan<double> samples)
    {
        var heard = samples.ToArray();
        Weigh(heard);
        return InLufs(heard.Average());
    }

    static double InLufs(double power) => 10 * Math.Log10(power) - 0.691;

    /// <summary>Turns samples into the power that the ear hears of them: the K weighting of ITU-R BS.1770 at 48 kHz.</summary>
    static void Weigh(Span<double> samples)
    {
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0, z1 = 0, z2 = 0;
        foreach (ref double sample in samples)
        {
            double x = sample;
            double y = 1.535125 * x - 2.691696 * x1 + 1.198393 * x2 + 1.690659 * y1 - 0.732481 * y2;
            double z = y - 2 * y1 + y2 + 1.990047 * z1 - 0.990072 * z2;
            (x1, x2, y1, y2, z1, z2) = (x, x1, y, y1, z, z1);
            sample = z * z;
        }
    }
}
