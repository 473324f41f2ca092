using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out lines made of rectangles: its children become the edges of a closed figure.</summary>
public sealed class DrawLineTest : Component
{
    const float Thickness = 5;

    /// <summary>The line's points, from the node's upper left corner, y down. The first is added again at the end.</summary>
    public Vector2[] Points { get; set; } = [];

    protected override void OnCreate() => Points = [.. Points, .. Points.Take(1)];

    protected override void OnUpdate(float seconds)
    {
        var flip = new Vector2(1, -1);
        for (int i = 0; i < Math.Min(Points.Length - 1, Node.Children.Count); i++)
        {
            var (edge, way) = (Node.Children[i], (Points[i + 1] - Points[i]) * flip);
            edge.AnchorMin = Vector2.UnitY;
            edge.AnchorMax = Vector2.UnitY;
            edge.Pivot = new(0, 0.5f);
            edge.Pos = Points[i] * flip;
            edge.Size = new(way.Length(), Thickness);
            edge.Turn = MathHelpers.AngleSigned(Vector2.UnitX, way);
        }
    }
}
