using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Media;

/// <summary>Reads the cells' pictures beside the main thread, those in view first, and keeps the ones that were shown last.</summary>
public sealed class Thumbnails : Component
{
    /// <summary>Pictures that are kept, half a megabyte each, and how many are read at once.</summary>
    const int CacheSize = 48, AtOnce = 3;

    /// <summary>Units a second at which a cell has passed before its picture could come.</summary>
    const float TooFast = 8000;

    [At(".")] readonly ScrollViewHandle scroll = null!;
    readonly List<MediaSingleCell> waiting = [];
    readonly HashSet<MediaEntity> reading = [], unreadable = [];

    /// <summary>The one that was used last comes last.</summary>
    readonly OrderedDictionary<MediaEntity, Bitmap> cache = [];

    /// <summary>Gives a cell the picture of its entry, now or once it is read.</summary>
    public void Request(MediaSingleCell cell)
    {
        var entry = cell.SelfMediaEntity!;
        if (cache.Remove(entry, out var picture)) cache.Add(entry, picture);
        else if (!unreadable.Contains(entry)) waiting.Add(cell);
        cell.ShowPicture(picture);
    }

    public void Drop(MediaSingleCell cell) => waiting.Remove(cell);

    protected override void OnLateUpdate(float seconds)
    {
        while (scroll.Speed < TooFast && reading.Count < AtOnce && (Next(inView: true) ?? Next(inView: false)) is { } cell)
            ILoadItemTex(cell);
    }

    protected override void OnDestroy() => cache.Clear();

    MediaSingleCell? Next(bool inView)
    {
        foreach (var cell in waiting)
            if (!reading.Contains(cell.SelfMediaEntity!) && cell.InView == inView) return cell;
        return null;
    }

    void ILoadItemTex(MediaSingleCell cell)
    {
        var entry = cell.SelfMediaEntity!;
        float shape = cell.Node.Width / cell.Node.Height;
        reading.Add(entry);
        RunWork(() => Bitmap.Read(File.ReadAllBytes(entry.thumbnailPathAndName)).Crop(shape), read => Arrive(entry, read));
    }

    void Arrive(MediaEntity entry, Work<Bitmap> read)
    {
        reading.Remove(entry);
        if (read.Error is null)
        {
            if (cache.Count == CacheSize) cache.RemoveAt(0);
            cache[entry] = read.Result;
        }
        else
        {
            unreadable.Add(entry);
            Debuger.LogError(read.Error is FileNotFoundException
                ? $"MediaSingleCell----->加载了不存在的图片: path: {entry.thumbnailPathAndName}"
                : $"MediaSingleCell----->catch exception:{read.Error.Message}: {entry.thumbnailPathAndName}");
        }
        // The cell that asked may show another entry by now
        if (waiting.Find(cell => cell.SelfMediaEntity == entry) is not { } shown) return;
        Drop(shown);
        Request(shown);
    }
}
