using Wheelhouse.Bridge;

namespace Wheelhouse.Media;

/// <summary>The album during a visit to the library: its entries by day, and which of them are open or selected.</summary>
public sealed class MediaDataBase
{
    public static MediaDataBase Instance => Application.Current.Part<MediaDataBase>();

    /// <summary>Newest first. A day whose entries were all deleted stays, empty.</summary>
    public List<MediaDayList> MediaDayLists { get; private set; } = [];

    /// <summary>The entries of all days in one list. A place in it is an entry's index at total.</summary>
    public List<MediaEntity> MediaEntities { get; private set; } = [];

    /// <summary>The selected entries, in the order in which they were ticked.</summary>
    public List<MediaEntity> MulDelMedias { get; } = [];

    /// <summary>The entry that the pager shows.</summary>
    public MediaEntity? currentMedia { get; set; }

    /// <summary>Whether a press on a cell selects it.</summary>
    public bool isMulDeling { get; set; }

    /// <summary>Sorts entries into days. Of two with the same time, the one that the album numbered later comes first.</summary>
    public static List<MediaDayList> ByDay(IEnumerable<MediaEntity> entries) =>
    [
        .. entries.OrderByDescending(entry => entry.fileCreateTime).ThenByDescending(entry => ZylLocalAlbumFile.Read(entry.fileName)?.Index)
            .GroupBy(entry => entry.fileCreateTime.Date, (day, ofDay) => new MediaDayList(day, [.. ofDay])),
    ];

    /// <summary>Begins a visit, with nothing open and nothing selected.</summary>
    public void Load(List<MediaDayList> days)
    {
        SetDays(days);
        currentMedia = null;
        isMulDeling = false;
        MulDelMedias.Clear();
    }

    public void Release() => Load([]);

    /// <summary>Selects an entry, or takes it out of the selection.</summary>
    public void Toggle(MediaEntity entry)
    {
        if (!MulDelMedias.Remove(entry)) MulDelMedias.Add(entry);
    }

    /// <summary>Sorts entries in. The indices at total move; the selection stays.</summary>
    public void Add(IEnumerable<MediaEntity> entries) => SetDays(ByDay(MediaEntities.Concat(entries)));

    public void Remove(IEnumerable<MediaEntity> entries)
    {
        var gone = entries.ToHashSet();
        foreach (var day in MediaDayLists) day.mediaList.RemoveAll(gone.Contains);
        MediaEntities.RemoveAll(gone.Contains);
        MulDelMedias.RemoveAll(gone.Contains);
    }

    void SetDays(List<MediaDayList> days)
    {
        MediaDayLists = days;
        MediaEntities = [.. days.SelectMany(static day => day.mediaList)];
    }
}
