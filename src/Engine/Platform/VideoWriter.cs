using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// Makes a film of pictures, through the program "ffmpeg" and on a thread of its own. Whoever hands the pictures over never waits:
/// when the program can't keep up, some are left out and their neighbours shown for longer.
/// </summary>
public sealed class VideoWriter
{
    /// <summary>Pictures that can wait to be written.</summary>
    const int MostWaiting = 8;

    readonly Scene scene;
    readonly int size, rate;
    readonly Thread thread;
    readonly BlockingCollection<(byte[] Pixels, int Times)> waiting = [];
    readonly ConcurrentQueue<byte[]> free = [];
    int made, missed, written;

    /// <param name="path">Where the film goes; its ending says what kind of file it becomes.</param>
    /// <param name="rate">Pictures a second.</param>
    /// <param name="done">
    /// Called once, on the writer's thread, when the file is whole or <see cref="Error"/> says why it is not.
    /// The program doesn't end before.
    /// </param>
    public VideoWriter(Scene scene, string path, int width, int height, int rate, Action<VideoWriter> done)
    {
        (this.scene, this.rate, size) = (scene, rate, width * height * 4);
        thread = new(() =>
        {
            try { Write(Arguments(path, width, height, rate)); }
            catch (Exception error) { Error = error; }
            foreach (var _ in waiting.GetConsumingEnumerable()) scene.CountWork(-1);
            scene.Try(this, done);
            scene.CountWork(-1);
        });
        thread.Start();
    }

    /// <summary>How long the film is.</summary>
    public double Seconds => (double)written / rate;

    /// <summary>Perhaps "ffmpeg" is missing, or the disk is full.</summary>
    public Exception? Error { get; private set; }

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
        scene.CountWork(1);
        waiting.CompleteAdding();
    }

    /// <summary>Holds the calling thread until all is done: for the end of the program.</summary>
    public void Wait() => thread.Join();

    /// <summary>A buffer for the next picture, or null when there is no time for it.</summary>
    byte[]? Take()
    {
        if (free.TryDequeue(out byte[]? pixels)) return pixels;
        if (made++ < MostWaiting) return new byte[size];
        missed++;
        return null;
    }

    void Send(byte[] pixels)
    {
        scene.CountWork(1);
        waiting.Add((pixels, 1 + missed));
        missed = 0;
    }

    void Write(string[] arguments)
    {
        using var program = Process.Start(new ProcessStartInfo("ffmpeg", arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardError = true,
        })!;
        var said = program.StandardError.ReadToEndAsync();
        try
        {
            using var input = program.StandardInput.BaseStream;
            WritePictures(input);
        }
        catch (IOException) { }   // it has ended, and says why
        string error = said.GetAwaiter().GetResult();
        program.WaitForExit();
        if (program.ExitCode != 0) throw new IOException($"ffmpeg: {error.Trim()}");
    }

    void WritePictures(Stream input)
    {
        byte[]? last = null;
        foreach (var (pixels, times) in waiting.GetConsumingEnumerable())
        {
            try { Repeat(last = pixels, times); }
            finally
            {
                free.Enqueue(pixels);
                scene.CountWork(-1);
            }
        }
        if (last is not null) Repeat(last, missed);

        void Repeat(byte[] pixels, int times)
        {
            for (int i = 0; i < times; i++) input.Write(pixels);
            written += times;
        }
    }

    /// <summary>Any player shows what comes out, in the right colours; it wants even sizes.</summary>
    static string[] Arguments(string path, int width, int height, int rate) =>
    [
        "-loglevel", "error", "-y",
        "-f", "rawvideo", "-pixel_format", "rgb0", "-video_size", $"{width}x{height}", "-framerate", $"{rate}", "-i", "pipe:0",
        "-vf", "scale=trunc(iw/2)*2:trunc(ih/2)*2:out_color_matrix=bt709", "-pix_fmt", "yuv420p",
        "-colorspace", "bt709", "-color_primaries", "bt709", "-color_trc", "bt709",
        "-c:v", "libx264", "-preset", "veryfast", path,
    ];
}
