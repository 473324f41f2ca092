namespace Engine;

/// <summary>
/// Something that sounds in a <see cref="Mixer"/>. The main thread sets its values, the audio thread follows them
/// within a block, so nothing jumps.
/// </summary>
public abstract class Voice
{
    volatile float volume = 1, pan, aim = 1, pace;
    volatile bool stopping, over;

    // These belong to the audio thread.
    float fade = 1, left, right;
    bool begun;

    public Fader? Fader { get; init; }
    public float Volume { get => volume; set => volume = value; }

    /// <summary>Where the voice is heard, from -1, left, to 1, right. The far side gets softer, the near one never louder.</summary>
    public float Pan { get => pan; set => pan = value; }

    /// <summary>Whether it still sounds and nobody has stopped it.</summary>
    public bool Playing => !over && !stopping;

    /// <summary>Whether the voice begins in silence.</summary>
    public bool Faded { init => fade = aim = value ? 0 : 1; }

    /// <summary>Goes to a part of its volume; from silence to full takes so many seconds.</summary>
    public void Fade(float part, float seconds)
    {
        pace = 1 / (seconds * Mixer.Rate);
        aim = part;
    }

    /// <summary>Fades the voice out and ends it.</summary>
    public void Stop(float seconds = 0.03f)
    {
        Fade(0, seconds);
        stopping = true;
    }

    internal bool Over { get => over; set => over = value; }

    /// <summary>Whether it may wait where it is while nobody could hear it.</summary>
    private protected virtual bool CanWait => false;

    /// <summary>Writes the next samples into a silent stereo block; false when they were the last.</summary>
    private protected abstract bool Read(Span<float> block);

    /// <summary>Adds the next samples to a block; the other block is a scratch buffer of the same length.</summary>
    internal void Mix(Span<float> block, Span<float> scratch)
    {
        if (stopping && (fade == 0 || !begun))
        {
            over = true;
            return;
        }
        if (!begun) (left, right) = Gains();
        begun = true;
        float step = pace * block.Length / 2;
        fade += Math.Clamp(aim - fade, -step, step);
        var (toLeft, toRight) = Gains();
        if (CanWait && left + right + toLeft + toRight == 0) return;

        scratch.Clear();
        over = !Read(scratch);
        float stepLeft = 2 * (toLeft - left) / block.Length, stepRight = 2 * (toRight - right) / block.Length;
        for (int i = 0; i < block.Length; i += 2)
        {
            left += stepLeft;
            right += stepRight;
            block[i] += scratch[i] * left;
            block[i + 1] += scratch[i + 1] * right;
        }
        left = toLeft;
        right = toRight;
    }

    (float Left, float Right) Gains()
    {
        float gain = fade * volume * (Fader?.Volume ?? 1);
        return (gain * Math.Min(1, 1 - pan), gain * Math.Min(1, 1 + pan));
    }
}
