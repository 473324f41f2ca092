using System.Globalization;

namespace Wheelhouse.Play;

/// <summary>How well a game went: its text, and a number that is the lower the better it was.</summary>
public readonly record struct Achievement(string Text, double Order)
{
    public static Achievement Score(int points) => new($"{points}", -points);

    public static Achievement Time(double seconds) => new(ClockText(seconds), seconds);

    /// <summary>Minutes, seconds and hundredths: "01:05.32".</summary>
    public static string ClockText(double seconds)
    {
        long hundredths = (long)Math.Round(seconds * 100);
        return string.Create(CultureInfo.InvariantCulture, $"{hundredths / 6000:D2}:{hundredths / 100 % 60:D2}.{hundredths % 100:D2}");
    }
}
