namespace Engine;

public sealed partial class Node
{
    readonly List<Component> components = [];
    bool active = true;

    /// <summary>Counts how often the node was hidden: what was begun before then has ended for good.</summary>
    internal int Hidings { get; private set; }

    /// <summary>The node's own switch. Showing or hiding runs the callbacks of everything below before it returns.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || Destroyed) return;
            active = value;
            Parent?.OrderChanged();
            ShowOrHide();
        }
    }

    /// <summary>Whether the node is active together with all its parents.</summary>
    public bool Shown { get; private set; }

    public bool Destroyed { get; private set; }

    /// <summary>Whether it was set up for a camera of its own, and isn't part of the world that the others show.</summary>
    internal bool IsSubject { get; set; }

    /// <summary>Whether the node stays when something else is loaded.</summary>
    internal bool Survives { get; private set; }

    /// <summary>Moves the node to the root, where it stays when something else is loaded.</summary>
    public void Survive()
    {
        Survives = true;
        SetParent(Scene.Root);
    }

    internal Items<Component> Components => new(components);

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    internal Component Add(Component component)
    {
        component.Node = this;
        components.Add(component);
        Scene.OrderChanged();
        component.Create();
        component.StartOrStop();
        return component;
    }

    internal void Remove(Component component) => components.Remove(component);

    /// <summary>The node's first component of a class or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T wanted) return wanted;
        return null;
    }

    /// <summary>The component of a node below that must exist.</summary>
    public T Get<T>(string path) where T : class =>
        this[path].Get<T>() ?? throw new InvalidOperationException($"{Path}/{path} has no {typeof(T).Name}");

    /// <summary>The nearest component of a class on this node or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The components of a class on this node and below, parents first.</summary>
    public IEnumerable<T> GetAll<T>(bool hidden = true) where T : class
    {
        if (!hidden && !active) yield break;
        foreach (var component in components)
            if (component is T wanted) yield return wanted;
        foreach (var child in children)
            foreach (var found in child.GetAll<T>(hidden)) yield return found;
    }

    /// <summary>Takes the node out of the tree at once and ends its components when the frame is over.</summary>
    public void Destroy()
    {
        if (Destroyed) return;
        Leave();
        MarkDestroyed();
        Scene.EndLater(this);
    }

    /// <summary>Destroys the node after some seconds.</summary>
    public void Destroy(float after) => Scene.Tweens.Delay(this, after, Destroy);

    /// <summary>Destroys the node and ends its components before returning.</summary>
    public void DestroyNow()
    {
        if (Destroyed) return;
        Leave();
        MarkDestroyed();
        End();
    }

    void MarkDestroyed()
    {
        Destroyed = true;
        Shown = false;
        Hidings++;
        foreach (var child in children) child.MarkDestroyed();
    }

    /// <summary>Runs the last callbacks of a destroyed node and everything below: first all are disabled, then all are destroyed.</summary>
    internal void End()
    {
        using var parts = Scene.Borrow();
        Collect(parts.Items);
        foreach (var part in parts.Items) part.StartOrStop();
        foreach (var part in parts.Items) part.Finish();
    }

    void Collect(List<Component> parts)
    {
        parts.AddRange(components);
        foreach (var child in children) child.Collect(parts);
    }

    void ShowOrHide()
    {
        bool shown = active && (Parent?.Shown ?? this == Scene.Root);
        if (shown == Shown) return;
        using var parts = Scene.Borrow();
        SetShown(shown, parts.Items);
        if (shown) foreach (var part in parts.Items) part.Create();
        foreach (var part in parts.Items) part.StartOrStop();
    }

    void SetShown(bool shown, List<Component> parts)
    {
        Shown = shown;
        if (!shown) Hidings++;
        parts.AddRange(components);
        foreach (var child in children)
            if (child.active && child.Shown != shown) child.SetShown(shown, parts);
    }
}
