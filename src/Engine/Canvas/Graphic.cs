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

    /// <summary>How far a rim of another colour stands out all around a text, icon or line, so that it reads on any ground.</summary>
    public float Edge { get; set => Set(ref field, value); }

    public Color EdgeColor { get; set => Set(ref field, value); }

    /// <summary>Whether pointers hit it; off, they go through.</summary>
    public bool Hit { get; set; } = true;

    /// <summary>Whether a pointer at this point inside its rectangle hits it.</summary>
    public virtual bool Takes(Vector2 screen) => true;

    /// <summary>A picture of its own in place of the shared one.</summary>
    internal virtual ITexture? OwnTexture => null;

    internal virtual ILook? OwnLook => null;

    /// <summary>Whether it is nothing but colours. Over a large area that is worth a draw of its own, without a texture.</summary>
    internal virtual bool IsBare => false;

    /// <summary>Whether that picture, too, changes only when the graphic is told.</summary>
    internal virtual bool IsStill => true;

    /// <summary>Whether nothing shows through it, so that it can simply take the place of what lies beneath.</summary>
    internal virtual bool Covers => false;

    /// <summary>Called before the graphic is drawn anew: the moment to bring pictures to the GPU.</summary>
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

    internal Shape Shape(Atlas atlas, float unit)
    {
        var size = Node.Size;
        if (changed || builtSize != size || builtUnit != unit || builtAtlas != atlas.Version)
        {
            changed = false;
            builtSize = size;
            builtUnit = unit;
            builtAtlas = atlas.Version;
            shape.Begin(atlas, unit);
            Build(shape, Node.Corner, size);
        }
        return shape;
    }
}
