using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Media;

/// <summary>A line of the grid. Its template holds one cell, which it copies until the line is full.</summary>
public sealed class MediaColCell : Component
{
    [At("Cell")] readonly Node template = null!;
    readonly MediaSingleCell[] cells = new MediaSingleCell[MediaRow.Columns];

    /// <summary>How many of the cells show an entry.</summary>
    int CellNum;

    public MediaSingleCell this[int column] => cells[column];

    /// <summary>Shows so many entries, from an index at total on.</summary>
    public void ScrollCellIndex(int first, int count)
    {
        int total = MediaDataBase.Instance.MediaEntities.Count;
        if (first < 0 || first + count > total)
        {
            Debuger.LogError($"MediaColCell-----> fatal error idx :{first}, max idx:{total}");
            count = 0;
        }
        CellNum = count;
        SpawChildContent(first);
    }

    public void ScrollCellReturn()
    {
        foreach (var cell in cells)
            if (cell.Node.Active) cell.ScrollCellReturn();
    }

    protected override void OnCreate()
    {
        for (int column = 0; column < cells.Length; column++) cells[column] = InstantiateItem(column);
    }

    void SpawChildContent(int first)
    {
        for (int column = 0; column < cells.Length; column++)
        {
            cells[column].Node.Active = column < CellNum;
            if (column < CellNum) cells[column].ScrollCellIndex(first + column);
        }
    }

    MediaSingleCell InstantiateItem(int column)
    {
        var node = template.Clone();
        node.Name = $"Cell {column}";
        node.AnchorMin = new((float)column / cells.Length, 0);
        node.AnchorMax = new((column + 1f) / cells.Length, 1);
        return node.Get<MediaSingleCell>()!;
    }
}
