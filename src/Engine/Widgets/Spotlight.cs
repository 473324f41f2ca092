using System.Numerics;

namespace Engine;

/// <summary>A rounded rectangle, by its lower left and upper right corner.</summary>
readonly record struct Hole(Vector2 Low, Vector2 High, float Radius)
{
    public bool Contains(Vector2 point) =>
        Vector2.Distance(point, Vector2.Min(Vector2.Max(point, Low + new Vector2(Radius)), High - new Vector2(Radius))) <= Radius;
}

/// <summary>Covers its node with a colour, except for holes through which one sees and presses what lies beneath.</summary>
public sealed class Spotlight : Graphic
{
    readonly List<Hole> cut = [];

    /// <summary>Each hole has the place and the corners of an image, whose outline should hide its hard edge. They don't overlap.</summary>
    public List<Image> Holes { get; } = [];

    internal override bool IsBare => true;

    public override bool Takes(Vector2 screen)
    {
        var point = Node.ToLocal(screen);
        foreach (var hole in cut)
            if (hole.Contains(point)) return false;
        return true;
    }

    protected override void OnLateUpdate(float seconds)
    {
        for (int i = 0; i < Holes.Count; i++)
        {
            if (i == cut.Count) cut.Add(default);
            if (Measure(Holes[i]) is var hole && hole == cut[i]) continue;
            cut[i] = hole;
            Changed();
        }
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size) => shape.Perforated(corner, size, cut, Color);

    Hole Measure(Image image)
    {
        if (image.Node is not { Shown: true } node) return default;
        // A little smaller than the image, so that the edge lies under its outline
        var inset = new Vector2(image.Outline / 2);
        var low = Node.ToLocal(Vector2.Transform(node.Corner + inset, node.World));
        var high = Node.ToLocal(Vector2.Transform(node.Corner + node.Size - inset, node.World));
        return new(low, high, Math.Clamp(image.Radius - inset.X, 0, Math.Max(0, Math.Min(high.X - low.X, high.Y - low.Y) / 2)));
    }
}
