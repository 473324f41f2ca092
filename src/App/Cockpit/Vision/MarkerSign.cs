using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Cockpit;

/// <summary>The digit or letter of a marker, in the strokes and proportions of the arena's boards.</summary>
public sealed class MarkerSign : Graphic
{
    /// <summary>One step of the strokes' grid and the width of the pen, in parts of the board's edge.</summary>
    const float Step = 0.098f, Pen = 0.106f;

    public MarkerSign() => Hit = false;

    public int MarkerID { get; set => Set(ref field, value); }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (MarkerIds.Sign(MarkerID) is not { } sign) return;
        float width = Pen * Math.Min(size.X, size.Y);
        foreach (var (from, to) in Strokes.Of(sign))
        {
            ReadOnlySpan<Vector2> ends = [corner + size / 2 + from * Step * size, corner + size / 2 + to * Step * size];
            shape.Line(ends, width, Color);
            foreach (var end in ends) shape.Disc(end, width / 2, Color);
        }
    }
}
