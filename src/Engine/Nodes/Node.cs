using System.Diagnostics;

namespace Engine;

/// <summary>
/// A named place in the tree of a scene: a rectangle on a canvas or a body in space. What it does comes from its components.
/// The order of children is the order of drawing and of hitting, the last one on top.
/// </summary>
[DebuggerDisplay("{Path}")]
public sealed partial class Node : ILive
{
    readonly List<Node> children = [];

    /// <summary>A node that stands nowhere yet: nothing in it runs until it is given a parent.</summary>
    public Node(Scene scene, string name) => (Scene, Name) = (scene, name);

    public Scene Scene { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Rays and sweeps can look at one layer alone.</summary>
    public string Layer { get; set; } = "";

    public Node? Parent { get; private set; }
    public Items<Node> Children => new(children);

    /// <summary>Names from the root down, for messages.</summary>
    public string Path => Parent is { Parent: not null } ? $"{Parent.Path}/{Name}" : Name;

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null) return;
            var siblings = Parent.children;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent.OrderChanged();
        }
    }

    /// <summary>Whether it is drawn earlier than another node of the same tree.</summary>
    public bool IsBefore(Node other)
    {
        for (var mine = this; mine.Parent is not null; mine = mine.Parent)
        {
            for (var theirs = other; theirs.Parent is not null; theirs = theirs.Parent)
            {
                if (mine.Parent == theirs.Parent)
                    return mine == theirs ? this == mine && other != mine : mine.SiblingIndex < theirs.SiblingIndex;
            }
        }
        return false;
    }

    public void ToFront() => SiblingIndex = int.MaxValue;
    public void ToBack() => SiblingIndex = 0;

    /// <summary>
    /// Walks down direct children by name, "A/B C/D": the first match each time, hidden ones too. Null when there is none.
    /// </summary>
    public Node? Find(string path) => Find(path.AsSpan());

    Node? Find(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in children)
            if (name.SequenceEqual(child.Name)) return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        return null;
    }

    /// <summary>The node at a path that must exist.</summary>
    public Node this[string path] => Find(path) ?? throw new InvalidOperationException($"{Path} has no child \"{path}\"");

    public Node AddChild(string name)
    {
        var child = new Node(Scene, name);
        child.SetParent(this, keepPlace: false);
        return child;
    }

    /// <summary>
    /// Hangs the node, as the last child, below another one; it keeps its place on the screen or its place within the parent.
    /// </summary>
    public void SetParent(Node? parent, bool keepPlace = true)
    {
        if (Destroyed || parent is { Destroyed: true }) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Path} can't be its own parent");
        var before = keepPlace && Parent is not null ? World : default;
        Leave();
        Parent = parent;
        parent?.children.Add(this);
        JoinCanvas(Get<Canvas>() ?? parent?.Canvas);
        Moved();
        if (before != default) World = before;
        parent?.OrderChanged();
        Layout.Changed(this);
        ShowOrHide();
    }

    void Leave()
    {
        if (Parent is null) return;
        Parent.children.Remove(this);
        Parent.OrderChanged();
        Parent = null;
    }

    /// <summary>The canvas that draws this node; null in space.</summary>
    public Canvas? Canvas { get; private set; }

    internal void JoinCanvas(Canvas? canvas)
    {
        if (Canvas == canvas) return;
        Canvas = canvas;
        foreach (var child in children) child.JoinCanvas(canvas);
    }

    /// <summary>Something about this node looks different now.</summary>
    internal void Redraw() => Canvas?.Redraw();

    void OrderChanged()
    {
        Scene.OrderChanged();
        if (Get<Stack>() is not null) Layout.Changed(this);
        Redraw();
    }
}
