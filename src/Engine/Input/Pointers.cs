using System.Numerics;

namespace Engine;

/// <summary>
/// Brings what pointers do to the widgets under them: the topmost node that takes hits, or the nearest one above it that cares.
/// </summary>
public sealed class Pointers(Scene scene)
{
    /// <summary>A press that moves further than this many units is a drag and no click.</summary>
    const float DragDistance = 12;

    const int LongPressFrames = 30;

    readonly List<PointerEvent> down = [];
    readonly List<Node> found = [];
    (Vector2 Place, IClick? Target) lastPress;
    IHover? hovered;
    Vector2 hoverPosition = new(float.NaN);

    /// <summary>What is under a point of the screen, the topmost first.</summary>
    public IReadOnlyList<Node> HitAll(Vector2 screen)
    {
        found.Clear();
        for (int i = scene.Canvases.Count - 1; i >= 0; i--) Hit(scene.Canvases[i].Node, screen, found, all: true);
        return found;
    }

    /// <summary>The topmost node under a point of the screen that takes hits, or null.</summary>
    public Node? Hit(Vector2 screen)
    {
        found.Clear();
        for (int i = scene.Canvases.Count - 1; i >= 0 && found.Count == 0; i--) Hit(scene.Canvases[i].Node, screen, found, all: false);
        return found.Count > 0 ? found[0] : null;
    }

    /// <summary>Whether a press at a point of the screen is meant for a control or a web page there.</summary>
    public bool IsTaken(Vector2 screen) =>
        Hit(screen) is { } node && (Nearest<IPress>(node) is not null || Nearest<IClick>(node) is not null);

    /// <summary>Whether a node or one below it takes a hit at a point of the screen, whatever lies over them.</summary>
    internal bool Hits(Node node, Vector2 screen)
    {
        found.Clear();
        Hit(node, screen, found, all: false);
        return found.Count > 0;
    }

    static void Hit(Node node, Vector2 screen, List<Node> found, bool all)
    {
        if (node.Get<CanvasGroup>() is { BlocksPointers: false } || node.Get<Mask>() is { Running: true } && !node.Contains(screen)) return;
        for (int i = node.Children.Count - 1; i >= 0; i--)
        {
            if (node.Children[i].Active) Hit(node.Children[i], screen, found, all);
            if (found.Count > 0 && !all) return;
        }
        foreach (var part in node.Components)
        {
            if (part is Graphic { Running: true, Hit: true } graphic && node.Contains(screen) && graphic.Takes(screen))
            {
                found.Add(node);
                return;
            }
        }
    }

    internal void Step()
    {
        foreach (var e in scene.Input.Events)
        {
            if (e.Kind == InputKind.Pointer) Take(e);
            else if (e.Kind == InputKind.Scroll) Scroll(e.Position);
            else if (e.Kind == InputKind.FocusLost) ReleaseAll();
        }
        for (int i = 0; i < down.Count; i++)
            if (down[i].LongPressFrame == scene.Frame) LongPress(down[i]);
        Hover();
    }

    void LongPress(PointerEvent e) => Tell(e.Pressed as ILongPress, e, (part, e) => { if (part.LongPress()) LetGo(e); });

    void Scroll(Vector2 notches) =>
        scene.Try((Target: Nearest<IScroll>(Hit(scene.Input.MousePosition)), Notches: notches), static at => at.Target?.Scroll(at.Notches));

    void Take(in InputEvent input)
    {
        var phase = input.Phase;
        var e = Find(input.Id);
        if (phase == PointerPhase.Down)
        {
            if (e is not null) Release(e, click: false);
            // Many double-click on everything. The second press is not meant for what the first one has brought up.
            if (input.Clicks == 2 && Nearest<IClick>(Hit(lastPress.Place)) != lastPress.Target) return;
            var at = input.Position;
            Press(new() { Id = input.Id, Position = at, Start = at, Pressure = input.Value, Clicks = input.Clicks });
            return;
        }
        if (e is null) return;
        e.Delta = input.Position - e.Position;
        e.Position = input.Position;
        e.Pressure = input.Value;
        if (phase != PointerPhase.Cancel && e.Delta != default) Drag(e);
        if (phase != PointerPhase.Move) Release(e, click: phase == PointerPhase.Up);
    }

    void Press(PointerEvent e)
    {
        down.Add(e);
        e.Over = Hit(e.Position);
        e.Pressed = (Component?)Nearest<IPress>(e.Over) ?? (Component?)Nearest<IClick>(e.Over);
        lastPress = (e.Position, Nearest<IClick>(e.Over));
        e.Dragged = (Component?)Nearest<IDrag>(e.Over);
        e.LongPressFrame = scene.Frame + LongPressFrames;
        scene.Focus.PointerDown(e.Over);
        Tell(e.Pressed as IPress, e, static (part, e) => part.PointerDown(e));
    }

    void Drag(PointerEvent e)
    {
        float unit = (e.Dragged ?? e.Pressed)?.Node.Canvas?.Unit ?? 1;
        if (!e.Dragging && Vector2.Distance(e.Position, e.Start) < DragDistance * unit) return;
        e.LongPressFrame = null;
        if (e.Dragged is not IDrag target) return;
        if (!e.Dragging)
        {
            e.Dragging = true;
            // Whoever was pressed inside something that is now dragged lets go without a click.
            if (e.Pressed != e.Dragged) LetGo(e);
            e.Delta = e.Position - e.Start;
            Tell(target, e, static (part, e) => part.DragBegin(e));
        }
        Tell(e.Dragged as IDrag, e, static (part, e) => part.Drag(e));   // the target may have left it to another
    }

    void Release(PointerEvent e, bool click)
    {
        down.Remove(e);
        e.Over = Hit(e.Position);
        if (e.Dragging) Tell(e.Dragged as IDrag, e, static (part, e) => part.DragEnd(e));
        var pressed = e.Pressed;
        LetGo(e);
        if (click && pressed is IClick target && !e.Dragging && IsBelow(e.Over, pressed.Node))
            Tell(target, e, static (part, e) => part.Click(e));
    }

    void LetGo(PointerEvent e)
    {
        Tell(e.Pressed as IPress, e, static (part, e) => part.PointerUp(e));
        e.Pressed = null;
    }

    void ReleaseAll()
    {
        while (down.Count > 0) Release(down[^1], click: false);
    }

    void Hover()
    {
        var mouse = scene.Input.MousePosition;
        if (mouse == hoverPosition && !scene.PictureChanged && hovered is null or Component { Running: true }) return;
        hoverPosition = mouse;
        var now = scene.Input.MouseSeen && scene.Platform.Window?.Pointer != PointerMode.Locked ? Nearest<IHover>(Hit(mouse)) : null;
        if (now == hovered) return;
        var before = hovered;
        hovered = now;
        if (before is Component { Destroyed: false }) scene.Try(before, static part => part.HoverEnd());
        if (now is not null) scene.Try(now, static part => part.HoverBegin());
    }

    void Tell<T>(T? part, PointerEvent e, Action<T, PointerEvent> action) where T : class
    {
        if (part is not Component { Destroyed: false }) return;
        try { action(part, e); }
        catch (Exception error) { scene.Report(error); }
    }

    PointerEvent? Find(int id)
    {
        foreach (var e in down) if (e.Id == id) return e;
        return null;
    }

    static T? Nearest<T>(Node? node) where T : class => node?.GetInParents<T>();

    static bool IsBelow(Node? node, Node above)
    {
        for (; node is not null; node = node.Parent) if (node == above) return true;
        return false;
    }
}
