namespace Engine;

/// <summary>How a scene runs its components: lists in tree order, gathered anew only after the tree has changed.</summary>
public sealed partial class Scene
{
    /// <summary>Runs something whose failure must not stop the rest; the failure is reported.</summary>
    public void Try<T>(T subject, Action<T> action)
    {
        try { action(subject); }
        catch (Exception error) { Report(error); }
    }

    public void Report(Exception error) => Platform.Report(error);

    /// <summary>The components of a class in the tree that are shown, in tree order.</summary>
    public IEnumerable<T> All<T>() where T : class => Root.GetAll<T>(hidden: false);

    /// <summary>The first shown node of a name, or null.</summary>
    public Node? FindByName(string name) => FindFirst(Root, name, static (node, name) => node.Name == name);

    /// <summary>The first shown node with a tag, or null.</summary>
    public Node? FindByTag(string tag) => FindFirst(Root, tag, static (node, tag) => node.Tag == tag);

    static Node? FindFirst(Node node, string text, Func<Node, string, bool> fits)
    {
        if (!node.Active) return null;
        if (fits(node, text)) return node;
        foreach (var child in node.Children)
            if (FindFirst(child, text, fits) is { } found) return found;
        return null;
    }

    internal void OrderChanged() => orderChanged = true;
    internal void StartLater(Component part) => starting.Add(part);
    internal void EndLater(Node node) => ending.Add(node);

    void Start()
    {
        // Starting one component can bring others, which start in this frame too.
        for (int i = 0; i < starting.Count; i++) starting[i].Begin();
        starting.Clear();
    }

    void Update()
    {
        Order();
        Each(updating, FrameSeconds, static (part, seconds) => part.Update(seconds));
    }

    void LateUpdate()
    {
        Order();
        Each(updatingLate, FrameSeconds, static (part, seconds) => part.LateUpdate(seconds));
    }

    /// <summary>Draws the scene as it stands, without time passing.</summary>
    public void Draw(IGraphics graphics)
    {
        Film(graphics, mayWait: false);
        Paint(graphics);
    }

    /// <summary>Draws what canvases show. False when something that would be seen has yet to come.</summary>
    /// <inheritdoc cref="NextPicture.Begin"/>
    bool Film(IGraphics graphics, bool mayWait)
    {
        Enter();
        Graphics = graphics;
        NextPicture.Begin(mayWait);
        if (starting.Exists(static part => part is Camera) && NextPicture.Postpone(isSeen: true)) return false;
        Layout.Step(this);
        Order();
        Each(drawing, graphics, static (part, graphics) => part.Draw(graphics));
        return !NextPicture.IsAwaited;
    }

    void Paint(IGraphics graphics)
    {
        graphics.Begin(Output, Background);
        Each(painting, graphics, static (part, graphics) => part.Paint(graphics));
    }

    /// <summary>Whether nothing is painted before what this component paints.</summary>
    internal bool IsLowest(Component part) => painting[0] == part;

    /// <summary>Calls the components that run; one that fails stops no other.</summary>
    void Each<T>(List<Component> parts, T value, Action<Component, T> call)
    {
        foreach (var part in parts)
        {
            if (!part.Running) continue;
            try { call(part, value); }
            catch (Exception error) { Report(error); }
        }
    }

    void EndDestroyed()
    {
        for (int i = 0; i < ending.Count; i++) ending[i].End();
        ending.Clear();
    }

    void Order()
    {
        if (!orderChanged) return;
        orderChanged = false;
        updating.Clear();
        updatingLate.Clear();
        drawing.Clear();
        painting.Clear();
        Order(Root);
    }

    void Order(Node node)
    {
        if (!node.Shown) return;
        foreach (var part in node.Components)
        {
            if (!part.Ready) continue;
            var hooks = HooksOf.Component(part);
            if (hooks == Hooks.None) continue;
            if ((hooks & Hooks.Update) != 0) updating.Add(part);
            if ((hooks & Hooks.LateUpdate) != 0) updatingLate.Add(part);
            if ((hooks & Hooks.Draw) != 0) drawing.Add(part);
            if ((hooks & Hooks.Paint) != 0) painting.Add(part);
        }
        foreach (var child in node.Children) Order(child);
    }

    /// <summary>A pooled list for the components of a subtree, returned after use; callbacks may borrow others meanwhile.</summary>
    internal Borrowed Borrow() => new(spare.TryPop(out var list) ? list : [], spare);

    internal readonly struct Borrowed(List<Component> items, Stack<List<Component>> spare) : IDisposable
    {
        public List<Component> Items => items;

        public void Dispose()
        {
            items.Clear();
            spare.Push(items);
        }
    }
}
