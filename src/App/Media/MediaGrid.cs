using System.Globalization;
using Engine;

namespace Wheelhouse.Media;

/// <summary>Shows the album's days as rows of a recycled list, and leads the focus from cell to cell.</summary>
public sealed class MediaGrid : Component, IRows, ICommands
{
    [At(".")] readonly RecycledList list = null!;
    readonly MediaDataBase album = MediaDataBase.Instance;
    List<MediaRow> rows = [];

    public int Count => rows.Count;
    public string TemplateOf(int row) => rows[row].IsHeading ? "Heading" : "Line";
    public float HeightOf(int row) => rows[row].Height;

    public void Bind(int row, Node node)
    {
        if (rows[row].IsHeading) node.Get<Text>("TimeTittle").Value = rows[row].Day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        else node.Get<MediaColCell>()!.ScrollCellIndex(rows[row].First, rows[row].Count);
    }

    public void Unbind(Node node) => node.Get<MediaColCell>()?.ScrollCellReturn();

    /// <summary>Shows the entries as they are now. The focus stays on its entry or in its place, or goes to a cell in view.</summary>
    public void Show()
    {
        foreach (var cell in Node.GetAll<MediaSingleCell>(hidden: false)) cell.UpdateIndexAtTotal();
        int focused = (Scene.Focus.Current as MediaSingleCell)?.IndexAtTotal ?? -1;
        rows = MediaRow.Of(album.MediaDayLists);
        list.Show(this);
        MediaSingleCell[] cells = [.. Node.GetAll<MediaSingleCell>(hidden: false).Where(cell => cell.InView)];
        Scene.Focus.Set(Array.Find(cells, cell => cell.IndexAtTotal == focused) ?? cells.FirstOrDefault());
    }

    /// <summary>Brings an entry into view, the first line of a day with its heading, and gives it the focus.</summary>
    public void FocusOn(int index)
    {
        int row = RowOf(index);
        if (rows[row - 1].IsHeading) list.Reveal(row - 1);
        Scene.Focus.Set(list.Reveal(row).Get<MediaColCell>()![index - rows[row].First]);
    }

    public bool Answer(Command command)
    {
        if (Scene.Focus.Current is not MediaSingleCell cell) return false;
        int? next = Neighbour(cell.IndexAtTotal, command);
        if (next is { } index) FocusOn(Math.Clamp(index, 0, album.MediaEntities.Count - 1));
        // The wheel may have moved the first line under the bar, which then would not lie above it
        else if (command == Command.Up) list.Reveal(0);
        return next is not null;
    }

    int RowOf(int index) => rows.FindIndex(row => row.Holds(index));

    /// <summary>Left and right run on from line to line. Null leaves the command to the page, as up from the first line.</summary>
    int? Neighbour(int index, Command command) => command switch
    {
        Command.Left => index - 1,
        Command.Right => index + 1,
        Command.Up => InNextLine(index, -1),
        Command.Down => InNextLine(index, 1) ?? index,
        _ => null,
    };

    int? InNextLine(int index, int direction)
    {
        int from = RowOf(index), column = index - rows[from].First;
        for (int row = from + direction; row >= 0 && row < rows.Count; row += direction)
            if (!rows[row].IsHeading) return rows[row].First + Math.Min(column, rows[row].Count - 1);
        return null;
    }
}
