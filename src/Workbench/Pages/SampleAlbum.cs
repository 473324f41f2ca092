using System.Diagnostics;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>Fills the album of a data folder with entries of chosen times, much faster than a robot could take them.</summary>
public sealed class SampleAlbum(string data)
{
    static readonly DateTime noon = new(2026, 5, 16, 12, 0, 0, DateTimeKind.Utc);

    readonly string folder = Directory.CreateDirectory(Path.Combine(data, "Media", "Thumb")).Parent!.FullName;
    int index;

    /// <summary>A time so many days before the day on which stepped clocks begin.</summary>
    public static DateTime DaysAgo(int days) => noon.AddDays(-days);

    /// <summary>A JPEG whose red tells its number, 8 for each, with a disc that shows whether it was squeezed.</summary>
    public static byte[] Picture(int number, int width = 64)
    {
        int height = width * 9 / 16;
        byte[] pixels = new byte[width * height * 4];
        for (int i = 0; i < width * height; i++)
        {
            int x = i % width - width / 2, y = i / width - height / 2, disc = x * x + y * y < height * height / 12 ? 110 : 0;
            ReadOnlySpan<byte> color = [(byte)(number * 8), (byte)(90 + y * 80 / height + disc), (byte)(130 + disc), 255];
            color.CopyTo(pixels.AsSpan(i * 4));
        }
        return new Bitmap(width, height, pixels).ToJpeg(98);
    }

    /// <summary>Adds a photo. Without a picture it gets that of its number in the album, counted from 1.</summary>
    public AlbumFileEntity AddPhoto(DateTime taken, byte[]? picture = null)
    {
        picture ??= Picture(index + 1);
        var entry = Add(taken, ZylLocalAlbumFile.Photo, 0, picture);
        Write(entry.filePath, picture);
        return entry;
    }

    /// <summary>An entry whose file holds nothing that plays, until <see cref="Film"/> writes it.</summary>
    public AlbumFileEntity AddVideo(DateTime taken, int seconds, byte[]? picture = null)
    {
        var entry = Add(taken, ZylLocalAlbumFile.Video, seconds, picture ?? Picture(index + 1));
        Write(entry.filePath, []);
        return entry;
    }

    /// <summary>Makes a video's file of one of the sources that "ffmpeg" has, with a tone.</summary>
    public static AlbumFileEntity Film(AlbumFileEntity video, string source = "testsrc=s=64x36:r=10")
    {
        using var program = Process.Start("ffmpeg", ["-v", "error", "-nostdin", "-y", "-f", "lavfi", "-i", source, "-f", "lavfi", "-i",
            "sine=r=8000", "-t", $"{video.videoLength}", "-preset", "ultrafast", "-g", "30", "-movflags", "+faststart", video.filePath]);
        program.WaitForExit();
        return video;
    }

    /// <summary>Thousands of files would take long if each were flushed to the disk.</summary>
    static void Write(string path, byte[] content)
    {
        using var file = File.Create(path);
        file.Write(content);
    }

    AlbumFileEntity Add(DateTime taken, int type, int seconds, byte[] picture)
    {
        string name = new ZylLocalAlbumFile(++index, picture.Length, type, seconds).FileName;
        bool isPhoto = type == ZylLocalAlbumFile.Photo;
        string thumbnail = Path.Combine(folder, "Thumb", $"{name}.jpg");
        Write(thumbnail, picture);
        File.SetLastWriteTimeUtc(thumbnail, taken);
        return new(isPhoto, name, Path.Combine(folder, isPhoto ? $"{name}.jpg" : $"{name}.mp4"), thumbnail, seconds);
    }
}
