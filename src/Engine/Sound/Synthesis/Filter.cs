namespace Engine.Synthesis;

/// <summary>A filter that lets a band or everything below a pitch through; it stays calm while its pitch slides.</summary>
struct Filter
{
    double first, second;

    /// <summary>The setting for a pitch in Hz.</summary>
    public static double Tune(double pitch) => Math.Tan(Math.PI * pitch / Mixer.Rate);

    public (double Low, double Band) Next(double input, double tuned, double narrowness)
    {
        double width = 1 / narrowness;
        double band = (first + tuned * (input - second)) / (1 + tuned * (tuned + width));
        double low = second + tuned * band;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, width * band);
    }
}
