using System.Numerics;

namespace Engine;

/// <summary>Where things lie across a stack, or at which end they gather when there is room left.</summary>
public enum Side { Start, Middle, End }

/// <summary>Arranges the shown children in a row, a column or a grid. Children that ignore the layout keep their place.</summary>
public sealed class Stack : Component
{
    bool vertical;
    int columns;
    float spacing, lineSpacing, cellHeight;
    Vector4 padding;
    Side align, cross;
    bool stretch;

    public bool Vertical { get => vertical; set => Set(ref vertical, value); }

    /// <summary>More than 0 makes a grid of so many equal columns.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>The height of a grid's rows; 0 takes that of the highest child.</summary>
    public float CellHeight { get => cellHeight; set => Set(ref cellHeight, value); }

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Between the rows of a grid, where it is not the same.</summary>
    public float LineSpacing { get => lineSpacing == 0 ? spacing : lineSpacing; set => Set(ref lineSpacing, value); }

    /// <summary>Left, top, right, bottom.</summary>
    public Vector4 Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children gather along the stack.</summary>
    public Side Align { get => align; set => Set(ref align, value); }

    /// <summary>Where they lie across it.</summary>
    public Side Cross { get => cross; set => Set(ref cross, value); }

    /// <summary>Makes the children as wide (in a column) or as high (in a row) as the stack.</summary>
    public bool Stretch { get => stretch; set => Set(ref stretch, value); }

    protected override void OnEnable() => Layout.Changed(Node);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node is not null) Layout.Changed(Node);
    }
}
