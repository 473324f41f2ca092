using System.Numerics;

namespace Engine;

/// <summary>Something that shows on a canvas. Its triangles are made when it changes and kept until then.</summary>
public abstract class Graphic : Component
{
    readonly Shape shape = new();
    Vector2 builtSize;
    float builtUnit;
    int builtAtlas;
    bool changed = true;

    public Color Color { get; set => Set(ref field, value); } = Color.White;

    /// <summary>Whether pointers hit it; off, they go through.</summary>
    public bool Hit { get; set; } = true;

    /// <summary>A picture of its own in place of the shared one.</summary>
    internal virtual ITexture? OwnTexture => null;

    internal virtual ILook? OwnLook => null;

    /// <summary>Whether that picture, too, changes only when the graphic is told.</summary>
    internal virtual bool IsStill => true;

    /// <summary>Before it is drawn anew: the moment to bring pictures to the card.</summary>
    internal virtual void Prepare(IGraphics graphics) { }

    /// <summary>Makes the triangles, in the node's own space.</summary>
    protected abstract void Build(Shape shape, Vector2 corner, Vector2 size);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    protected void Changed()
    {
        changed = true;
        Node?.Redraw();
    }

    /// <summary>The content wants another size now, too.</summary>
    protected void ChangedSize()
    {
        Changed();
        if (Node is not null) Layout.Changed(Node);
    }

    internal Shape Shape(Canvas canvas)
    {
        var size = Node.Size;
        if (changed || builtSize != size || builtUnit != canvas.Unit || builtAtlas != canvas.Atlas.Version)
        {
            (changed, builtSize, builtUnit, builtAtlas) = (false, size, canvas.Unit, canvas.Atlas.Version);
            shape.Begin(canvas.Atlas, canvas.Unit);
            Build(shape, Node.Corner, size);
        }
        return shape;
    }
}
