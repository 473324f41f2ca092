namespace Wheelhouse.Media;

/// <summary>A row of the library's grid: the heading of a day, or a line of its entries.</summary>
/// <param name="First">The index at total of the line's first entry, or of the day's.</param>
/// <param name="Count">Entries in the line; 0 for a heading.</param>
readonly record struct MediaRow(DateTime Day, int First, int Count)
{
    public const int Columns = 6;

    public bool IsHeading => Count == 0;
    public float Height => IsHeading ? 90 : 322;

    public bool Holds(int index) => index >= First && index < First + Count;

    /// <summary>A day without entries has no heading.</summary>
    public static List<MediaRow> Of(List<MediaDayList> days)
    {
        List<MediaRow> rows = [];
        int first = 0;
        foreach (var (day, entries) in days)
        {
            if (entries.Count > 0) rows.Add(new(day, first, 0));
            for (int i = 0; i < entries.Count; i += Columns) rows.Add(new(day, first + i, Math.Min(Columns, entries.Count - i)));
            first += entries.Count;
        }
        return rows;
    }
}
