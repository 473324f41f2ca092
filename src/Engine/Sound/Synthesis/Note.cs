using System.Globalization;

namespace Engine.Synthesis;

/// <summary>One note of a sound: start and length in ms, level in decibels.</summary>
public readonly record struct Note(Timbre Timbre, Pitch Pitch, double At, double Length, double Level);

/// <summary>A pitch in Hz, or one that slides from the first to the second.</summary>
public readonly record struct Pitch(double From, double To)
{
    public static Pitch operator *(Pitch pitch, double factor) => new(pitch.From * factor, pitch.To * factor);

    /// <summary>Reads "440" or "587>392".</summary>
    public static Pitch Parse(string text)
    {
        int slide = text.IndexOf('>');
        return slide < 0 ? new(Number(text), Number(text)) : new(Number(text[..slide]), Number(text[(slide + 1)..]));
    }

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
