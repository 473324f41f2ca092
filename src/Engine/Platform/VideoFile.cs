using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>What a video file holds. Finding out takes its time: do it beside the main thread.</summary>
/// <param name="Width">Of the pictures as they are read, upright and no larger than a screen needs.</param>
/// <param name="Rate">Pictures a second.</param>
public sealed record VideoFile(string Path, int Width, int Height, double Rate, double Seconds, bool HasSound)
{
    const int LongestSide = 1920, UsualRate = 30, HighestRate = 60;

    /// <summary>Fails with <see cref="IOException"/> when the file is missing or no video.</summary>
    public static VideoFile Probe(string path)
    {
        path = System.IO.Path.GetFullPath(path);
        const string entries = "stream=codec_type,width,height,avg_frame_rate,r_frame_rate:stream_side_data=rotation:format=duration";
        string[] lines = Encoding.UTF8.GetString(Ffmpeg.Run(["-v", "error", "-show_entries", entries, path], "ffprobe"))
            .Split('\n', StringSplitOptions.TrimEntries);
        string[] video = [.. lines.SkipWhile(line => line != "codec_type=video")];
        var (width, height, rate) = (Number(video, "width"), Number(video, "height"), Number(video, "avg_frame_rate"));
        if (rate != Number(video, "r_frame_rate")) rate = Math.Max(rate, UsualRate);   // some pictures come faster than the average
        if (width < 1 || height < 1) throw new IOException($"{path} holds no pictures");
        if (Math.Abs(Number(video, "rotation")) % 180 == 90) (width, height) = (height, width);
        double scale = Math.Min(1, LongestSide / Math.Max(width, height));
        return new(path, (int)Math.Ceiling(width * scale), (int)Math.Ceiling(height * scale),
            rate > 0 ? Math.Min(rate, HighestRate) : UsualRate, Number(video, "duration"), lines.Contains("codec_type=audio"));
    }

    public Bitmap FirstPicture()
    {
        byte[] pixels = Ffmpeg.Run([.. Pictures(0), "-frames:v", "1", "pipe:1"]);
        return pixels.Length == Width * Height * 4 ? new(Width, Height, pixels) : throw new IOException($"{Path} holds no pictures");
    }

    /// <summary>
    /// The arguments that make "ffmpeg" read the pictures from a time on, at an even rate. The first is the one shown at that time,
    /// which may have come long before.
    /// </summary>
    internal string[] Pictures(double from) =>
    [
        "-noaccurate_seek", .. Input(from), "-an", "-vf", FormattableString.Invariant($"fps={Rate}:start_time=0,scale={Width}:{Height}"),
        "-f", "rawvideo", "-pix_fmt", "rgba",
    ];

    /// <summary>The arguments with which ffmpeg reads the sound from a second on, with silence where it has gaps.</summary>
    internal string[] Sound(double from) => [.. Input(from), "-vn", "-af", "aresample=async=1:first_pts=0", .. Ffmpeg.RawSound];

    string[] Input(double from) => ["-v", "fatal", "-nostdin", "-ss", from.ToString("F3", CultureInfo.InvariantCulture), "-i", Path];

    /// <summary>The first value of a name, which may be a fraction; 0 where there is none.</summary>
    static double Number(string[] lines, string name)
    {
        string[] parts = Array.Find(lines, line => line.StartsWith($"{name}=", StringComparison.Ordinal))?.Split('=', '/') ?? [];
        if (parts.Length < 2 || !double.TryParse(parts[1], CultureInfo.InvariantCulture, out double value)) return 0;
        return parts.Length > 2 && double.TryParse(parts[2], CultureInfo.InvariantCulture, out double by) && by > 0 ? value / by : value;
    }
}
