using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Plays the sound of a video from a time on, until it is disposed.</summary>
sealed class VideoSound : IDisposable
{
    /// <summary>Samples of stereo in a block, 20 ms, and how many blocks are read ahead.</summary>
    const int Block = 2 * 960, Ahead = 16;

    readonly SoundRing ring = new(Ahead * Block);
    readonly FfmpegBlocks blocks;
    readonly Voice voice;
    readonly double from;

    public VideoSound(Scene scene, Mixer mixer, VideoFile file, double from)
    {
        this.from = from;
        byte[][] buffers = [.. Enumerable.Range(0, Ahead).Select(_ => new byte[Block * sizeof(float)])];
        blocks = new(scene, [.. file.Sound(from), "pipe:1"], buffers);
        voice = mixer.Play(new LiveVoice((block, _) => ring.Read(block)));
    }

    /// <summary>Whether the first samples have come, or none will.</summary>
    public bool Started => ring.Written > 0 || blocks.Exhausted;

    /// <summary>The time of the video that is heard now.</summary>
    public double Position => from + ring.Taken / (2.0 * Mixer.Rate);

    /// <summary>Hands what was read to the audio thread.</summary>
    public void Step()
    {
        for (; blocks.Ready > 0 && ring.Free >= Block; blocks.Take()) ring.Write(MemoryMarshal.Cast<byte, float>(blocks.Next));
    }

    public void Dispose()
    {
        voice.Stop();
        blocks.Dispose();
    }

    public void Wait() => blocks.Wait();
}
