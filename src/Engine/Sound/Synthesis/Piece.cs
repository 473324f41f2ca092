namespace Engine.Synthesis;

/// <summary>Music without an end: short patterns of unequal length that run against each other over a row of chords.</summary>
/// <param name="Step">The shortest distance of two notes in ms.</param>
/// <param name="StepsInBar">How many of them make a bar.</param>
/// <param name="BarsPerChord">How long each chord holds.</param>
/// <param name="Chords">Five pitches each, the lowest first.</param>
public sealed record Piece(double Step, int StepsInBar, int BarsPerChord, double[][] Chords, Layer[] Layers)
{
    /// <summary>The piece's length in ms.</summary>
    public double Length => Step * StepsInBar * BarsPerChord * Chords.Length;

    public IEnumerable<Note> Notes => Layers.SelectMany(Play);

    IEnumerable<Note> Play(Layer layer)
    {
        int step = (layer.FirstBar - 1) * StepsInBar + layer.Start;
        for (int i = 0; step < layer.LastBar * StepsInBar; i++)
        {
            var pitch = layer.Notes[i % layer.Notes.Length];
            if (pitch.From is > 0 and <= 5)
            {
                double tone = Chords[step / (StepsInBar * BarsPerChord)][(int)pitch.From - 1];
                pitch = new(tone, tone);
            }
            // Of three notes in a row each is a little softer, as a hand would play them.
            if (pitch.From > 0) yield return new(layer.Timbre, pitch * layer.Factor, step * Step, layer.Length, layer.Level - i % 3 * 1.5);
            step += layer.Gaps[i % layer.Gaps.Length];
        }
    }
}

/// <summary>One instrument of a piece. It walks through its gaps and its notes, and starts each over when it ends.</summary>
/// <param name="Gaps">Steps to the next note; 0 lets it start together with this one.</param>
/// <param name="Notes">1 to 5 are the tones of the chord that holds, 0 is a rest, more is a pitch in Hz.</param>
/// <param name="Start">Steps after the first bar begins.</param>
public sealed record Layer(
    Timbre Timbre, int FirstBar, int LastBar, double Factor, int[] Gaps, Pitch[] Notes, double Length, double Level, int Start);
