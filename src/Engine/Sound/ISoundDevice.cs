namespace Engine;

/// <summary>Fills a block of samples from -1 to 1, or takes one that was recorded. The channels alternate in it.</summary>
public delegate void SoundBlock(Span<float> samples, int channels);

/// <summary>
/// Sound out of the machine and into it. The blocks come on a thread of their own, about a hundred a second,
/// until the result is disposed. Null means that there is no such device.
/// </summary>
public interface ISoundDevice
{
    IDisposable? Play(int rate, int channels, SoundBlock fill);
    IDisposable? Record(int rate, int channels, SoundBlock take);

    /// <summary>Brings back what was lost. Called in each frame.</summary>
    void Step() { }
}
