using Engine;

namespace Wheelhouse.Bridge;

/// <summary>Puts photos and videos into the album, each with a small picture. It takes its time: use it beside the main thread.</summary>
public sealed class AlbumWriter(string folder, string thumbnails)
{
    /// <summary>The longer side of a small picture, in pixels.</summary>
    const int Small = 640;

    readonly Lock gate = new();

    /// <returns>The photo's name in the album.</returns>
    public string AddPhoto(Bitmap photo)
    {
        byte[] file = photo.ToJpeg(quality: 90);
        return Add(photo, file.Length, ZylLocalAlbumFile.Photo, 0, ".jpg", path => Files.Replace(path, file));
    }

    /// <summary>Takes a film that has been written elsewhere on the same disk.</summary>
    /// <param name="first">Its first picture.</param>
    /// <param name="taken">When it was taken, in UTC, if that was not just now.</param>
    public string AddVideo(string file, Bitmap first, int seconds, DateTime? taken = null)
    {
        int size = (int)Math.Min(new FileInfo(file).Length, int.MaxValue);
        string added = Add(first, size, ZylLocalAlbumFile.Video, seconds, ".mp4", path => File.Move(file, path));
        if (taken is { } time) File.SetLastWriteTimeUtc($"{Path.Combine(thumbnails, added)}.jpg", time);
        return added;
    }

    /// <summary>The small picture comes last: the album shows what has one.</summary>
    string Add(Bitmap picture, int size, int type, int seconds, string extension, Action<string> write)
    {
        byte[] small = picture.Shrink(Small).ToJpeg();
        lock (gate)
        {
            Directory.CreateDirectory(folder);
            var names = Directory.EnumerateFiles(folder).Select(Path.GetFileNameWithoutExtension);
            int last = names.Max(name => ZylLocalAlbumFile.Read(name!)?.Index) ?? 0;
            string name = new ZylLocalAlbumFile(last + 1, size, type, seconds).FileName;
            string path = Path.Combine(folder, name + extension);
            write(path);
            try { Files.Replace($"{Path.Combine(thumbnails, name)}.jpg", small); }
            catch
            {
                File.Delete(path);   // nobody would ever see it, and it would fill a full disk further
                throw;
            }
            return name;
        }
    }
}
