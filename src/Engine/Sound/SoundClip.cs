using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A sound in memory: 16-bit samples of one channel. It is kept in WAV files.</summary>
public sealed class SoundClip(short[] samples, int rate = Mixer.Rate)
{
    /// <summary>What stands before the samples of a WAV file that holds nothing else.</summary>
    record struct Header(uint Riff, int Rest, uint Wave, uint Format, int FormatLength, short Kind, short Channels,
        int Rate, int BytesPerSecond, short BytesPerSample, short Bits, uint Data, int Length);

    static readonly Header header =
        new(Tag("RIFF"u8), 0, Tag("WAVE"u8), Tag("fmt "u8), 16, Kind: 1, Channels: 1, 0, 0, 2, 16, Tag("data"u8), 0);

    public int Rate => rate;

    /// <summary>The clip's length in seconds.</summary>
    public float Length => (float)samples.Length / rate;

    internal ReadOnlySpan<short> Samples => samples;

    /// <summary>Takes samples from -1 to 1.</summary>
    public static SoundClip From(ReadOnlySpan<double> samples)
    {
        var clip = new short[samples.Length];
        for (int i = 0; i < clip.Length; i++) clip[i] = (short)Math.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        return new(clip);
    }

    /// <summary>Reads a file as <see cref="Write"/> leaves it.</summary>
    public static SoundClip Read(string path)
    {
        using var file = File.OpenRead(path);
        Header found = default;
        file.ReadExactly(Bytes(ref found));
        int rate = found.Rate, length = found.Length;
        if (length <= 0 || length > file.Length - file.Position || found != With(rate, length))
            throw new InvalidDataException($"{path} is not 16-bit mono sound");
        var samples = GC.AllocateUninitializedArray<short>(length / 2);
        file.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
        return new(samples, rate);
    }

    public void Write(string path)
    {
        using var file = File.Create(path);
        var start = With(rate, 2 * samples.Length);
        file.Write(Bytes(ref start));
        file.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
    }

    static Header With(int rate, int length) => header with { Rest = 36 + length, Rate = rate, BytesPerSecond = 2 * rate, Length = length };
    static Span<byte> Bytes(ref Header header) => MemoryMarshal.AsBytes(new Span<Header>(ref header));
    static uint Tag(ReadOnlySpan<byte> letters) => MemoryMarshal.Read<uint>(letters);
}
