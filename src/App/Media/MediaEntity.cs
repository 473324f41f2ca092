using Wheelhouse.Bridge;

namespace Wheelhouse.Media;

/// <summary>A photo or a video of the library.</summary>
public sealed class MediaEntity(AlbumFileEntity record, DateTime taken)
{
    /// <summary>The entry as the album knows it.</summary>
    public AlbumFileEntity Record => record;

    public bool isPic => record.isPicture;
    public string fileName => record.fileName;

    /// <summary>The whole file; that of a photo may still be on the robot.</summary>
    public string filePathAndName => record.filePath;

    public string thumbnailPathAndName => record.thumbnailPath;

    /// <summary>When the photo or video was taken, in local time.</summary>
    public DateTime fileCreateTime => taken;

    /// <summary>How long a video lasts, in seconds; 0 for a photo.</summary>
    public int videoLength => record.videoLength;

    /// <summary>Asks the disk. The earlier of the thumbnail's two times counts, since copying a folder renews that of creation.</summary>
    public static MediaEntity Of(AlbumFileEntity record, TimeZoneInfo zone)
    {
        var file = new FileInfo(record.thumbnailPath);
        var utc = file.CreationTimeUtc < file.LastWriteTimeUtc ? file.CreationTimeUtc : file.LastWriteTimeUtc;
        return new(record, TimeZoneInfo.ConvertTimeFromUtc(utc, zone));
    }
}
