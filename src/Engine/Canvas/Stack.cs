using System.Numerics;

namespace Engine;

/// <summary>Where things lie across a stack, or at which end they gather when there is room left.</summary>
public enum Side { Start, Middle, End }

/// <summary>Arranges the shown children in a row, a column or a grid. Children that ignore the layout keep their place.</summary>
public sealed class Stack : Arranger
{
    public bool Vertical { get; set => Set(ref field, value); }

    /// <summary>The columns of a grid, all equal; 0 makes a stack and no grid.</summary>
    public int Columns { get; set => Set(ref field, value); }

    /// <summary>The height of a grid's rows; 0 takes that of the highest child.</summary>
    public float CellHeight { get; set => Set(ref field, value); }

    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>The space between the rows of a grid, where it is not that between columns.</summary>
    public float LineSpacing { get => field == 0 ? Spacing : field; set => Set(ref field, value); }

    /// <summary>The room that stays free along the stack's edges: left, top, right, bottom.</summary>
    public Vector4 Padding { get; set => Set(ref field, value); }

    /// <summary>Where the children gather along the stack.</summary>
    public Side Align { get; set => Set(ref field, value); }

    /// <summary>Where the children lie across the stack.</summary>
    public Side Cross { get; set => Set(ref field, value); }

    /// <summary>Makes the children as wide (in a column) or as high (in a row) as the stack.</summary>
    public bool Stretch { get; set => Set(ref field, value); }
}
