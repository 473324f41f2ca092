namespace Engine;

/// <summary>
/// A piece of behaviour on a node. Its callbacks come in a fixed order: created, enabled, started once before its first frame,
/// each frame, late in each frame, before drawing, disabled, destroyed. One component's failure stops no other.
/// </summary>
public abstract class Component : ILive
{
    bool created, started, running, ended, enabled = true;
    List<Action>? ends;

    public Node Node { get; internal set; } = null!;
    public Scene Scene => Node.Scene;
    public bool Destroyed => ended || Node is { Destroyed: true };

    /// <summary>Whether the component runs now: enabled, and its node shown.</summary>
    public bool Running => running && !Destroyed;

    /// <summary>Whether it has been active once.</summary>
    internal bool Created => created;

    /// <summary>Whether it takes part in the frame.</summary>
    internal bool Ready => started && Running;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Node is not null) StartOrStop();
        }
    }

    /// <summary>Called once, when the node is shown for the first time, inside the call that shows it.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Each time the component begins to run.</summary>
    protected virtual void OnEnable() { }

    /// <summary>Called once, before the component's first frame.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnUpdate(float seconds) { }

    /// <summary>Called in each frame after everything was updated.</summary>
    protected virtual void OnLateUpdate(float seconds) { }

    /// <summary>Called before a picture is drawn: the moment to draw into textures. Not called without a window.</summary>
    protected virtual void OnDraw(IGraphics graphics) { }

    /// <summary>Draws into the window, in tree order.</summary>
    protected virtual void OnPaint(IGraphics graphics) { }

    /// <summary>Each time the component stops running.</summary>
    protected virtual void OnDisable() { }

    /// <summary>Called once at the end, for a component that was created.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>Runs a task that ends for good when the node is hidden or destroyed. Its first step runs inside this call.</summary>
    public FrameTask Run(IEnumerator<Wait> steps) => Scene.Tasks.Run(Node, steps);

    /// <summary>
    /// Runs something on another thread. The callback runs on the main thread, unless the component was destroyed meanwhile.
    /// </summary>
    public Work<T> RunWork<T>(Func<T> body, Action<Work<T>> done) => Scene.Work(body, work => { if (!Destroyed) done(work); });

    /// <summary>Runs an action when the component is destroyed: after <see cref="OnDestroy"/>, the last one added first.</summary>
    public void AtEnd(Action end) => (ends ??= []).Add(end);

    /// <summary>Disposes something when the component is destroyed.</summary>
    public T Own<T>(T thing) where T : IDisposable
    {
        AtEnd(thing.Dispose);
        return thing;
    }

    /// <summary>Ends this component only; its node stays.</summary>
    public void Destroy()
    {
        if (Destroyed) return;
        ended = true;
        StartOrStop();
        Finish();
        Node.Remove(this);
    }

    /// <summary>Takes over what was set on another component of the same class.</summary>
    internal void CopyFrom(Component original)
    {
        foreach (var property in Property.Of(GetType()))
            if (property.CanCopy) property.Set(this, property.Get(original));
    }

    /// <summary>Called on a copy once the copies of all nodes below exist, too.</summary>
    internal virtual void AfterCopy(Component original) { }

    internal void Create()
    {
        if (created || Destroyed || !Node.Shown) return;
        created = true;
        Scene.Try(this, static part =>
        {
            AtAttribute.Fill(part);
            part.OnCreate();
        });
    }

    internal void StartOrStop()
    {
        bool run = created && enabled && Node.Shown && !Destroyed;
        if (run == running) return;
        running = run;
        Scene.OrderChanged();
        if (this is Graphic or Mask or CanvasGroup) Node.Redraw();
        if (!run)
        {
            Scene.Try(this, static part => part.OnDisable());
        }
        else
        {
            Scene.Try(this, static part => part.OnEnable());
            if (!started) Scene.StartLater(this);
        }
    }

    internal void Begin()
    {
        if (started || !Running) return;
        started = true;
        Scene.OrderChanged();
        Scene.Try(this, static part => part.OnStart());
    }

    internal void Finish()
    {
        ended = true;
        if (created)
        {
            created = false;
            Scene.Try(this, static part => part.OnDestroy());
        }
        if (ends is not { } owned) return;
        ends = null;
        for (int i = owned.Count - 1; i >= 0; i--) Scene.Try(owned[i], static end => end());
    }

    internal void Update(float seconds) => OnUpdate(seconds);
    internal void LateUpdate(float seconds) => OnLateUpdate(seconds);
    internal void Draw(IGraphics graphics) => OnDraw(graphics);
    internal void Paint(IGraphics graphics) => OnPaint(graphics);
}
