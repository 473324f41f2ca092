using Engine;
using Wheelhouse.Frame;

namespace App.Tests;

/// <summary>
/// Listens to an application's sounds in place of a device. Its clips hold one steady level for a second,
/// so that what comes out tells how loud they are.
/// </summary>
sealed class Ear : ISoundDevice, IDisposable
{
    const float Frame = 1 / 60f;

    readonly float[] block = new float[2 * Mixer.Rate / 60];
    SoundBlock fill = (_, _) => { };

    public Sounds Sounds { get; }

    /// <summary>What the last frame sounded like, left and right; 1 is a clip at full volume.</summary>
    public (float Left, float Right) Heard => (2 * block[^2], 2 * block[^1]);

    /// <summary>Hears only the clips named, or all.</summary>
    public Ear(params string[] audible)
    {
        var clip = SoundClip.From([.. Enumerable.Repeat(0.5, Mixer.Rate)]);
        var silence = SoundClip.From(new double[Mixer.Rate]);
        Sounds = new(name => audible.Length == 0 || audible.Contains(name) ? clip : silence, new Random(1), static e => throw e);
        Sounds.Open(this);
    }

    public float Seconds(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds / Frame); i++)
        {
            Sounds.Step(Frame);
            fill(block, 2);
        }
        return Heard.Left;
    }

    /// <summary>Plays sounds one after another, a frame apart, and tells which still sound.</summary>
    public string Play(string names)
    {
        foreach (string name in names.Split(' '))
        {
            foreach (string one in name.Split('+')) Sounds.Play(one);
            Seconds(Frame);
        }
        return string.Join(' ', names.Split(' ', '+').Distinct().Where(Sounds.IsPlaying));
    }

    public IDisposable? Play(int rate, int channels, SoundBlock fill)
    {
        this.fill = fill;
        return this;
    }

    public IDisposable? Record(int rate, int channels, SoundBlock take) => null;
    public void Dispose() { }
}
