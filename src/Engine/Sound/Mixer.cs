namespace Engine;

/// <summary>
/// Adds up everything that sounds. Voices come and change on any thread; whoever plays the mix takes it block by block,
/// which neither waits for anyone nor allocates.
/// </summary>
public sealed class Mixer(Action<Exception> report)
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 48000;

    /// <summary>Volumes move in a straight line for so many samples of stereo, 11 ms, or for a shorter block.</summary>
    const int Stretch = 2 * 512;

    readonly Lock adding = new();
    readonly float[] scratch = new float[Stretch], unheard = new float[Stretch];
    volatile Voice[] voices = [];

    /// <summary>Gets a copy of the mix, for a recording.</summary>
    public SoundRing? Tap { get => Volatile.Read(ref field); set => Volatile.Write(ref field, value); }

    /// <summary>Starts a voice. It plays once; what shall sound again is a new one.</summary>
    public T Play<T>(T voice) where T : Voice
    {
        lock (adding) voices = [.. voices.Where(static v => !v.Over), voice];
        return voice;
    }

    /// <summary>Writes the next stretch of the mix, left and right in turn.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        for (; stereo.Length > 0; stereo = stereo[Math.Min(Stretch, stereo.Length)..])
        {
            var block = stereo[..Math.Min(Stretch, stereo.Length)];
            foreach (var voice in voices) if (!voice.Over) Add(voice, block);
            Tap?.Write(block);
        }
    }

    /// <summary>Lets time pass for the voices where there is no device that plays them.</summary>
    public void Skip(float seconds)
    {
        for (int left = 2 * (int)MathF.Round(seconds * Rate); left > 0; left -= Stretch) Fill(unheard.AsSpan(0, Math.Min(Stretch, left)));
    }

    void Add(Voice voice, Span<float> block)
    {
        try
        {
            voice.Mix(block, scratch.AsSpan(0, block.Length));
        }
        catch (Exception e)
        {
            voice.Over = true;
            report(e);
        }
    }
}
