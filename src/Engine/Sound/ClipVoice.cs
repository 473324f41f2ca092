namespace Engine;

/// <summary>A clip that is being played.</summary>
public sealed class ClipVoice(SoundClip clip) : Voice
{
    volatile float speed = 1;
    double place;
    float reached;

    /// <summary>How fast the clip is played: 2 is twice as fast and an octave higher.</summary>
    public float Speed { get => speed; set => speed = value; }

    /// <summary>Whether the clip begins again where it ends. While it can't be heard it waits where it is.</summary>
    public bool Loop { get; init; }

    /// <summary>Where the voice begins, as a part of the clip.</summary>
    public float Start { init => place = value * clip.Samples.Length; }

    private protected override bool CanWait => Loop;

    private protected override bool Read(Span<float> block)
    {
        var samples = clip.Samples;
        double scale = (double)clip.Rate / Mixer.Rate, step = scale * (reached == 0 ? speed : reached);
        reached = speed;
        double change = 2 * (scale * reached - step) / block.Length;
        for (int i = 0; i < block.Length; i += 2)
        {
            if (place >= samples.Length)
            {
                if (!Loop) return false;
                place %= samples.Length;
            }
            int at = (int)place;
            float sample = samples[at];
            float next = at + 1 < samples.Length ? samples[at + 1]
                : Loop ? samples[0]
                : 0;
            block[i] = block[i + 1] = (sample + (next - sample) * (float)(place - at)) / short.MaxValue;
            step += change;
            place += step;
        }
        return true;
    }
}
