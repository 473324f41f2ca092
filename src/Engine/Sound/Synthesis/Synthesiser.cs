namespace Engine.Synthesis;

/// <summary>Makes sounds from notes. The same notes give the same samples, always at 48,000 a second.</summary>
public static class Synthesiser
{
    internal const double PerMs = Mixer.Rate / 1000.0;

    /// <summary>A sound that is played once. It begins and ends in silence.</summary>
    public static double[] Once(IReadOnlyList<Note> notes, Echo? echo = null)
    {
        double end = notes.Max(n => n.At + n.Timbre.Sources.Max(s => new Envelope(s, n.Length * PerMs).End / PerMs));
        var samples = new double[(int)Math.Round((end + (echo is null ? 5 : 400)) * PerMs)];
        Add(notes, samples);
        Finish(samples, echo, passes: 1);
        int fade = (int)(10 * PerMs);
        for (int i = 1; i <= fade; i++) samples[^i] *= (i - 1.0) / fade;
        return samples;
    }

    /// <summary>A loop of so many ms. What sounds beyond its end goes on at its beginning.</summary>
    public static double[] Loop(IReadOnlyList<Note> notes, double length, Echo? echo = null)
    {
        var samples = new double[(int)Math.Round(length * PerMs)];
        Add(notes, samples);
        Finish(samples, echo, passes: 2);
        return samples;
    }

    /// <summary>A loop of sources that never pause. All their pitches and pulses must fit its length.</summary>
    public static double[] Loop(IReadOnlyList<Drone> drones, double length)
    {
        var samples = new double[(int)Math.Round(length * PerMs)];
        for (int i = 0; i < drones.Count; i++) drones[i].AddTo(samples, number: i + 1);
        Finish(samples, null, passes: 2);
        return samples;
    }

    static void Add(IReadOnlyList<Note> notes, double[] samples)
    {
        int number = 0;
        foreach (var note in notes)
            foreach (var source in note.Timbre.Sources) Add(note, source, ++number, samples);
    }

    static void Add(in Note note, Source source, int number, double[] samples)
    {
        double length = note.Length * PerMs, slide = length * source.Slide / 100;
        var envelope = new Envelope(source, length);
        var (pitch, aim) = note.Pitch * source.Factor;
        double step = Math.Pow(aim / pitch, 1 / slide);
        double level = Decibels.ToFactor(note.Level + source.Level);
        var tone = new Tone(source.Ratio, source.Bend, pitch);
        var noise = new Noise(number, source.Ratio);
        int at = (int)Math.Round(note.At * PerMs) % samples.Length;
        for (int i = 0; i < envelope.End; i++)
        {
            double strength = envelope.At(i);
            samples[at] += level * (source.IsNoise ? strength * noise.Next(pitch) : tone.Next(pitch, strength));
            if (i < slide) pitch *= step; else pitch = aim;
            if (++at == samples.Length) at = 0;
        }
    }

    /// <summary>A loop goes through twice, so that its beginning holds what still rings from its end.</summary>
    static void Finish(double[] samples, Echo? echo, int passes)
    {
        var room = new Room(echo);
        for (; passes > 1; passes--)
            foreach (double sample in samples) room.Next(sample);
        for (int i = 0; i < samples.Length; i++) samples[i] = room.Next(samples[i]);
    }
}
