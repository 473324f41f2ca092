using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Makes a film of pictures, through the program "ffmpeg" and on a thread of its own. Whoever hands the pictures over never waits:
/// when the program can't keep up, some are left out and their neighbours shown for longer. The film is written as a stream, so that
/// it plays even if somebody is killed halfway, and its sound to a raw file beside it; <see cref="Join"/> makes one file of the two.
/// </summary>
public sealed class VideoWriter
{
    /// <summary>Pictures that can wait to be written.</summary>
    const int MostWaiting = 8;

    /// <summary>Seconds of sound that can wait.</summary>
    const int MostWaitingSound = 4;

    readonly Scene scene;
    readonly Mixer mixer;
    readonly SoundRing sound = new(MostWaitingSound * 2 * Mixer.Rate);
    readonly int size, rate;
    readonly Thread thread;
    readonly BlockingCollection<(byte[] Pixels, int Number, long Played)> waiting = [];
    readonly ConcurrentQueue<byte[]> free = [];
    int made;

    /// <summary>Pictures that the film lasts for, those that were left out included: what was handed over, and what is written.</summary>
    int added, written;

    /// <param name="mixer">What it plays meanwhile is the film's sound.</param>
    /// <param name="path">Where the film goes, a NUT file.</param>
    /// <param name="rate">Pictures a second.</param>
    /// <param name="done">
    /// Called once, on the writer's thread, when all is written or <see cref="Error"/> says why it is not.
    /// The program doesn't end before.
    /// </param>
    public VideoWriter(Scene scene, Mixer mixer, string path, int width, int height, int rate, Action<VideoWriter> done)
    {
        (this.scene, this.mixer, this.rate, size) = (scene, mixer, rate, width * height * 4);
        mixer.Tap = sound;
        thread = new(() =>
        {
            try { Write(path, width, height); }
            catch (Exception error) { Error = error; }
            foreach (var _ in waiting.GetConsumingEnumerable()) scene.CountWork(-1);
            scene.Try(this, done);
            scene.CountWork(-1);
        });
        thread.Start();
    }

    /// <summary>How long the film is.</summary>
    public double Seconds => (double)written / rate;

    /// <summary>Whether it has ended, its callback included.</summary>
    public bool Done => !thread.IsAlive;

    /// <summary>Perhaps a program is missing, which the inner exception tells, or the disk is full.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Makes a file for any player of a film and its sound, also of one that was never closed. It takes its time.</summary>
    public static void Join(string film, string whole)
    {
        string raw = SoundTrack.PathOf(film);
        bool hasSound = new FileInfo(raw) is { Exists: true, Length: > 0 };
        string[] sound = hasSound ? [.. Ffmpeg.RawSound, "-i", raw, "-c:a", "aac", "-af", "apad", "-shortest"] : [];
        Ffmpeg.Run(["-v", "error", "-nostdin", "-y", "-i", film, .. sound, "-c:v", "copy", "-movflags", "+faststart", "-f", "mp4", whole]);
    }

    /// <summary>Deletes a film together with its raw sound.</summary>
    public static void Delete(string film)
    {
        File.Delete(film);
        File.Delete(SoundTrack.PathOf(film));
    }

    /// <summary>Adds what was drawn, in the film's size.</summary>
    public void Add(ITarget picture)
    {
        if (Take() is not { } pixels) return;
        picture.Read(pixels);
        Send(pixels);
    }

    public void Add(Bitmap picture)
    {
        if (Take() is not { } pixels) return;
        picture.Rgba.CopyTo(pixels, 0);
        Send(pixels);
    }

    /// <summary>No more pictures come. The rest is done beside the caller.</summary>
    public void Close()
    {
        if (mixer.Tap == sound) mixer.Tap = null;
        scene.CountWork(1);
        waiting.CompleteAdding();
    }

    /// <summary>A buffer for the next picture, or null when there is no time for it.</summary>
    byte[]? Take()
    {
        added++;
        if (free.TryDequeue(out byte[]? pixels)) return pixels;
        return made++ < MostWaiting ? new byte[size] : null;
    }

    void Send(byte[] pixels)
    {
        scene.CountWork(1);
        waiting.Add((pixels, added - 1, sound.Written));
    }

    void Write(string path, int width, int height)
    {
        Ffmpeg.Run(["-version"], "ffprobe");   // without it no film can be finished, and it is better to learn that now
        using var program = new Ffmpeg(Arguments(path, rate));
        IOException? broken = null;
        try
        {
            using var input = new BinaryWriter(program.Input);
            using var track = new SoundTrack(path, sound);
            WriteHeader(input, width, height);
            WritePictures(input, track);
        }
        catch (IOException error) { broken = error; }
        // If it has ended early, it says why
        program.Wait();
        if (broken is not null) throw broken;
    }

    /// <summary>Begins an IVF file, in which each picture has its time, in steps of the rate.</summary>
    void WriteHeader(BinaryWriter input, int width, int height)
    {
        const short version = 0, length = 32;
        input.Write("DKIF"u8);
        input.Write(version);
        input.Write(length);
        input.Write("RGB\0"u8);
        input.Write((short)width);
        input.Write((short)height);
        input.Write(rate);
        input.Write(1);
        input.Write(0L);   // how many pictures come is not known
    }

    void WritePictures(BinaryWriter input, SoundTrack track)
    {
        byte[]? last = null;
        foreach (var (pixels, number, played) in waiting.GetConsumingEnumerable())
        {
            try
            {
                track.Write(played, (double)number / rate);
                last = pixels;
                WritePicture(pixels, number);
            }
            finally
            {
                free.Enqueue(pixels);
                scene.CountWork(-1);
            }
        }
        // The last one stays until the end
        if (last is not null && written < added) WritePicture(last, added - 1);

        void WritePicture(byte[] pixels, int number)
        {
            input.Write(pixels.Length);
            input.Write((long)number);
            input.Write(pixels);
            written = number + 1;
        }
    }

    /// <summary>Any player shows what comes out, in the right colours; it wants even sizes.</summary>
    static string[] Arguments(string path, int rate) =>
    [
        "-loglevel", "error", "-y",
        "-f", "ivf", "-c:v", "rawvideo", "-i", "pipe:0",
        "-vf", "scale=trunc(iw/2)*2:trunc(ih/2)*2:out_color_matrix=bt709", "-pix_fmt", "yuv420p",
        "-colorspace", "bt709", "-color_primaries", "bt709", "-color_trc", "bt709",
        "-c:v", "libx264", "-preset", "veryfast", "-bf", "0",
        "-g", $"{rate}", "-flush_packets", "1", "-f", "nut", path,
    ];
}
