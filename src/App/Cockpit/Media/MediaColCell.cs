/*
 * Fills a row by cloning one template cell into a fixed array at creation, after which scrolling
 * only rebinds those clones to other media entries. ScrollCellIndex must therefore run after
 * OnCreate.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A line of the grid. Its template holds one cell, which it copies until the line is full.</summary>
public sealed class MediaColCell : Component
{
    [At("Cell")] readonly Node template = null!;
    readonly MediaSingleCell[] cells = new MediaSingleCell[MediaRow.Columns];

    public MediaSingleCell this[int column] => cells[column];

    /// <summary>Shows so many entries, from an index at total on.</summary>
    public void ScrollCellIndex(int first, int count)
    {
        int total = MediaDataBase.Instance.MediaEntities.Count;
        // A range that overruns the list hides the whole row: with first 8, count 4 and 10
        // entries, 12 > 10, so not even entries 8 and 9 show.
        if (first < 0 || first + count > total)
        {
            Debuger.LogError($"MediaColCell-----> fatal error idx :{first}, max idx:{total}");
            count = 0;
        }
        for (int column = 0; column < cells.Length; column++)
        {
            cells[column].Node.Active = column < count;
            if (column < count) cells[column].ScrollCellIndex(first + column);
        }
    }

    public void ScrollCellReturn()
    {
        // Cells hidden by the last scroll hold no entry of this row, so they are skipped.
        foreach (var cell in cells)
            if (cell.Node.Active) cell.ScrollCellReturn();
    }

    protected override void OnCreate()
    {
        for (int column = 0; column < cells.Length; column++)
        {
            var node = template.Clone();
            node.Name = $"Cell {column}";
            (node.AnchorMin, node.AnchorMax) = (new((float)column / cells.Length, 0), new((column + 1f) / cells.Length, 1));
            cells[column] = node.Get<MediaSingleCell>()!;
        }
    }
}
