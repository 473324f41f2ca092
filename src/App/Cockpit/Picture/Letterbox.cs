using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Bars that hide what the picture beside it, "Screen", leaves free of their node.</summary>
public sealed class Letterbox : Graphic
{
    Node screen = null!;
    Vector2 free;
    (Vector2 Room, Vector2 Picture) followed;

    public Letterbox() => Hit = false;

    /// <summary>Leaves room for a picture of this size, until the picture or the window changes its own.</summary>
    public void Surround(Vector2 picture) => Set(ref free, Vector2.Max(Vector2.Round((Node.Size - picture) / 2), Vector2.Zero));

    protected override void OnCreate() => screen = Node.Parent!["Screen"];

    protected override void OnLateUpdate(float seconds)
    {
        if (followed == (Node.Size, screen.Size)) return;
        followed = (Node.Size, screen.Size);
        Surround(screen.Size);
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        if (free == default) return;
        var bar = free.X > 0 ? size with { X = free.X + 1 } : size with { Y = free.Y + 1 };
        shape.Rectangle(corner, bar, 0, Color);
        shape.Rectangle(corner + size - bar, bar, 0, Color);
    }
}
