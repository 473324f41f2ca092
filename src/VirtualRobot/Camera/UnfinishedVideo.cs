using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Virtual;

/// <summary>
/// A film between the start of its recording and its place in the album. Its name holds the id of the process that writes it,
/// so that a later start can tell which ones were left behind. Finishing takes its time: do it beside the main thread.
/// </summary>
static class UnfinishedVideo
{
    public static string PathIn(string folder, DateTimeOffset now) =>
        Path.Combine(folder, FormattableString.Invariant($"recording {Environment.ProcessId} {now.ToUnixTimeMilliseconds()}.nut"));

    /// <summary>Joins a film with its sound and brings it into the album, dated when its last picture was written.</summary>
    public static void Finish(string film, AlbumWriter album)
    {
        string whole = Path.ChangeExtension(film, "joined");
        try
        {
            File.Delete(whole);   // an ffmpeg that outlived its process may still write there, and goes on in the deleted file
            VideoWriter.Join(film, whole);
            var video = VideoFile.Probe(whole);   // on a full disk ffmpeg may leave half a film without a word
            using (var file = File.OpenHandle(whole, access: FileAccess.ReadWrite)) RandomAccess.FlushToDisk(file);
            album.AddVideo(whole, video.FirstPicture(), Math.Max(1, (int)Math.Round(video.Seconds)), File.GetLastWriteTimeUtc(film));
            VideoWriter.Delete(film);
        }
        finally
        {
            File.Delete(whole);
        }
    }

    /// <summary>
    /// Finishes the films of processes that have died, unless another window is at it. What can't be read is logged and left alone.
    /// </summary>
    /// <returns>How many there were.</returns>
    public static int Rescue(string folder, AlbumWriter album)
    {
        if (Abandoned(folder).Length == 0 || DataFolder.TryLock("rescue") is not { } turn) return 0;
        using (turn)
        {
            string[] films = Abandoned(folder);
            foreach (string film in films)
            {
                try { Finish(film, album); }
                catch (Exception error) when (error is IOException or UnauthorizedAccessException)
                {
                    Debuger.LogError($"{film} can't be brought into the album: {error.Message}");
                }
            }
            return films.Length;
        }
    }

    static string[] Abandoned(string folder) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder, "recording * *").Where(IsAbandoned).Order()] : [];

    /// <summary>Ids are given out again: a process that started after the film was last written is another one.</summary>
    static bool IsAbandoned(string film)
    {
        if (Path.GetExtension(film) is not (".nut" or ".mp4")) return false;   // other versions of the program write MP4 files
        if (!int.TryParse(Path.GetFileName(film).Split(' ')[1], CultureInfo.InvariantCulture, out int id)) return false;
        try
        {
            using var writer = Process.GetProcessById(id);
            return writer.StartTime.ToUniversalTime() > File.GetLastWriteTimeUtc(film);
        }
        // There is no such process, or it is another user's
        catch (Exception error) when (error is ArgumentException or InvalidOperationException or Win32Exception)
        {
            return true;
        }
    }
}
