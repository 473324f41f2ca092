using System.Numerics;
using Engine;
using Wheelhouse.World;
using static Wheelhouse.Cockpit.VisionDetectionMarkerID;

namespace Wheelhouse.Cockpit;

/// <summary>The digit or letter of a marker, in the strokes and proportions of the arena's boards.</summary>
public sealed class MarkerSign : Graphic
{
    /// <summary>In parts of the board's edge: one step of the strokes' grid, and the width of the pen.</summary>
    const float Step = 0.098f, Pen = 0.106f;

    public MarkerSign() => Hit = false;

    public int MarkerID { get; set => Set(ref field, value); }

    /// <summary>What is printed on a marker; null for one that is neither digit nor letter.</summary>
    public static char? Of(int id) => (VisionDetectionMarkerID)id switch
    {
        >= Num0 and <= Num9 => (char)('0' + id - (int)Num0),
        >= A and <= Z => (char)('A' + id - (int)A),
        _ => null,
    };

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (Of(MarkerID) is not { } sign) return;
        float width = Pen * Math.Min(size.X, size.Y);
        foreach (var (from, to) in Strokes.Of(sign))
        {
            ReadOnlySpan<Vector2> ends = [corner + size / 2 + from * Step * size, corner + size / 2 + to * Step * size];
            shape.Line(ends, width, Color);
            foreach (var end in ends) shape.Disc(end, width / 2, Color);
        }
    }
}
