using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The raw file that takes the sound while a film is written. Sound goes by the device's clock and pictures by that of the frames,
/// so once a second the file is cut or padded to the film's length.
/// </summary>
sealed class SoundTrack(string film, SoundRing source) : IDisposable
{
    const int BytesPerSample = 2 * sizeof(float);

    /// <summary>Sound comes in blocks, so it is always a little off. Mending less than these 30 ms would only click.</summary>
    const int Tolerance = Mixer.Rate * 30 / 1000 * BytesPerSample;

    readonly FileStream file = new(PathOf(film), FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
    readonly float[] block = new float[4096];
    int checkedSecond = -1;

    public static string PathOf(string film) => Path.ChangeExtension(film, "pcm");

    /// <summary>Writes what had been played when the picture of a time was taken.</summary>
    /// <param name="played">How many samples had gone into the source by then.</param>
    public void Write(long played, double seconds)
    {
        while (source.Taken < played)
        {
            int count = source.Read(block.AsSpan(0, (int)Math.Min(block.Length, played - source.Taken)));
            file.Write(MemoryMarshal.AsBytes(block.AsSpan(0, count)));
        }
        if ((int)seconds == checkedSecond) return;
        checkedSecond = (int)seconds;
        long length = (long)(seconds * Mixer.Rate) * BytesPerSample;
        if (Math.Abs(file.Position - length) <= Tolerance) return;
        file.SetLength(length);
        file.Position = length;
    }

    public void Dispose() => file.Dispose();
}
