using System.Numerics;

namespace Engine;

/// <summary>
/// The one widget that keyboard and gamepad talk to. Arrows and sticks go to the nearest widget in their direction, Tab to the next one,
/// Escape and the gamepad's B press the cancel button of the topmost page.
/// </summary>
public sealed class Focus(Scene scene)
{
    const float StickFar = 0.6f, StickFirst = 0.4f, StickRepeat = 0.12f;

    readonly List<IFocus> reachable = [], earlier = [];
    Command? stick;
    float stickTime;
    bool keyDrove, pressedLast;

    public IFocus? Current { get; private set; }

    /// <summary>Whether the focus shows: only people who use keyboard or gamepad need to see it.</summary>
    public bool Visible { get; private set; }

    /// <summary>Off where keys and sticks drive a robot. Text fields still take what is typed.</summary>
    public bool Navigates
    {
        get;
        set
        {
            // What a driver opens by a key or button shows where the next one goes
            if (value && !field) Visible = pressedLast;
            field = value;
        }
    } = true;

    /// <summary>Off where a page has another use for the arrow keys; Tab and gamepads still move the focus.</summary>
    public bool ArrowKeysNavigate { get; set; } = true;

    /// <summary>A gamepad has moved the focus to another widget.</summary>
    public event Action? MovedByGamepad;

    /// <summary>Whether a key or a gamepad's button has done something to a widget in this frame, and so is used up.</summary>
    public bool Acted { get; private set; }

    /// <summary>
    /// Whether the widget in focus answers. One that is covered by another page keeps the focus until that page has gone.
    /// </summary>
    internal bool Answers => Current is not null && IsReachable(Current.Node);

    public void Set(IFocus? widget)
    {
        if (Current == widget) return;
        var before = Current;
        Current = widget;
        earlier.RemoveAll(static widget => widget is Component { Destroyed: true });
        if (before is Component { Destroyed: false })
        {
            earlier.Remove(before);
            earlier.Add(before);
            scene.Try(before, static widget => widget.FocusEnd());
        }
        if (Current == widget && widget is not null) scene.Try(widget, static widget => widget.FocusBegin());
    }

    /// <summary>
    /// Offers the focus to a widget that has just appeared. Beneath the page that has the focus, it waits until that page has gone.
    /// </summary>
    public void Offer(IFocus widget)
    {
        if (Current is not null && Covers(Current))
        {
            earlier.Remove(widget);
            int above = earlier.FindIndex(Covers);
            earlier.Insert(above < 0 ? earlier.Count : above, widget);
        }
        else
        {
            Set(widget);
        }

        bool Covers(IFocus other) => other.Usable && LiesOver(other.Node, widget.Node);
    }

    /// <summary>The widgets that can be used now, in the order of Tab: shown, enabled and not covered by something else.</summary>
    public Items<IFocus> Reachable()
    {
        reachable.Clear();
        foreach (var widget in scene.All<IFocus>())
            if (widget.Usable && IsReachable(widget.Node)) reachable.Add(widget);
        return new(reachable);
    }

    public void Do(Command command)
    {
        if (Current is { Usable: false }) Set(null);
        if (Answers && (Current!.Take(command) || Current?.Node.GetInParents<ICommands>()?.Answer(command) == true)) Acted = true;
        else if (command == Command.Cancel) Acted |= Cancel();
        else if (command != Command.Submit) Move(command);
    }

    internal void PointerDown(Node? over)
    {
        Visible = pressedLast = false;
        if (Current is ITyping typing)
        {
            // What is being composed stays where it is, and doesn't follow the caret to the press
            if (scene.Input.Composition.Length > 0)
            {
                scene.Platform.Window?.EditText(null);
                typing.Type(scene.Input.TakeComposition());
            }
            // A button inside the field that is being edited leaves it its caret.
            if (over?.GetInParents<ITyping>() == typing) return;
        }
        Set(over?.GetInParents<IFocus>() is { Usable: true } pressed ? pressed : null);
    }

    internal void Step()
    {
        Acted = false;
        if (Current is Component { Running: false }) Return();
        foreach (var e in scene.Input.Events) scene.Try((Focus: this, Event: e), static at => at.Focus.Take(at.Event));
        Visible &= Navigates;
        scene.Try(this, static focus => focus.Sticks());
    }

    void Take(InputEvent e)
    {
        // Tab, held for the pointer, repeats after the click
        pressedLast |= e is { Kind: InputKind.KeyDown, Repeats: false, Key: < Key.MouseLeft } or { Kind: InputKind.PadDown };
        if (e.Kind == InputKind.Type && Answers)
        {
            Current!.Node.GetInParents<ITyping>()?.Type(e.Text!);
        }
        else if (e.Kind == InputKind.KeyDown)
        {
            Press(e.Key, e.With, e.Repeats);
        }
        else if (e.Kind == InputKind.PadDown && Navigates && ToCommand(e.Button) is { } command)
        {
            if (command is not (Command.Submit or Command.Cancel))
            {
                stick = command;
                stickTime = StickFirst;
            }   // held, it repeats
            SayByGamepad(command);
        }
    }

    /// <summary>
    /// The widget in focus is gone, as when a prompt closes: the one before it has the focus again, rather than one of a page beneath.
    /// </summary>
    void Return() =>
        Set(earlier.FindLast(widget => widget.Usable && IsReachable(widget.Node)) ?? earlier.FindLast(static widget => widget.Usable));

    void Press(Key key, Modifiers with, bool repeats)
    {
        if (Answers && Current is ITyping typing && typing.Press(key, with))
        {
            Acted |= typing.IsPage;
            return;
        }
        // A key that is still held from driving says nothing to the page that has opened meanwhile
        keyDrove = !Navigates && Current is not ITyping || repeats && keyDrove;
        if (keyDrove) return;
        var text = Answers && Current is not ITyping ? Current!.Node.GetInParents<ITyping>() : null;
        Command? command = key switch
        {
            Key.Up or Key.Down or Key.Left or Key.Right when !ArrowKeysNavigate => null,
            Key.Up => Command.Up,
            Key.Down => Command.Down,
            Key.Left => Command.Left,
            Key.Right => Command.Right,
            Key.Tab => with.Shift ? Command.Previous : Command.Next,
            Key.Return or Key.KeypadEnter or Key.Space when !Visible && text is not null => null,   // nobody sees what they would press
            Key.Return or Key.KeypadEnter or Key.Space when !repeats => Command.Submit,
            Key.Escape when !repeats => Command.Cancel,
            _ => null,
        };
        if (command is { } known) Say(known);
        else if (!repeats && key < Key.MouseLeft) text?.Press(key, with);
    }

    internal void Say(Command command)
    {
        Visible |= command != Command.Cancel;
        Do(command);
    }

    static Command? ToCommand(PadButton button) => button switch
    {
        PadButton.Up => Command.Up,
        PadButton.Down => Command.Down,
        PadButton.Left => Command.Left,
        PadButton.Right => Command.Right,
        PadButton.A => Command.Submit,
        PadButton.B => Command.Cancel,
        _ => null,
    };

    /// <summary>A stick or cross held to one side moves the focus again and again; one that is still held from driving doesn't.</summary>
    void Sticks()
    {
        Command? now = null;
        foreach (var pad in scene.Input.Gamepads)
        {
            foreach (var button in (ReadOnlySpan<PadButton>)[PadButton.Up, PadButton.Down, PadButton.Left, PadButton.Right])
                if (pad[button] && ToCommand(button) == stick) now = stick;
            float x = pad[PadAxis.LeftX], y = pad[PadAxis.LeftY];
            if (MathF.Max(MathF.Abs(x), MathF.Abs(y)) < StickFar) continue;
            if (MathF.Abs(x) > MathF.Abs(y)) now = x > 0 ? Command.Right : Command.Left;
            else now = y > 0 ? Command.Up : Command.Down;
        }
        stickTime -= Scene.FrameSeconds;
        if (!Navigates)
        {
            stick = now;
            stickTime = float.PositiveInfinity;
        }
        bool held = now == stick;
        stick = now;
        if (now is not { } command || held && stickTime > 0) return;
        stickTime = held ? StickRepeat : StickFirst;
        SayByGamepad(command);
    }

    void SayByGamepad(Command command)
    {
        var before = Current;
        Say(command);
        if (Current != before && command is not (Command.Submit or Command.Cancel)) MovedByGamepad?.Invoke();
    }

    void Move(Command command)
    {
        var widgets = Reachable();
        if (widgets.Count == 0) return;
        int at = Current is null ? -1 : reachable.IndexOf(Current);
        var next = at < 0 ? widgets[0]
            : command == Command.Next ? NextTabStop(widgets, at, 1)
            : command == Command.Previous ? NextTabStop(widgets, at, -1)
            : FocusSearch.Nearest(widgets, widgets[at], Direction(command));
        if (next is null) return;
        Set(next);
        next.Node.GetInParents<ScrollRect>()?.Show(next.Node);
    }

    /// <summary>Tab skips a button inside a text field, such as the one that reveals a password; arrows reach it.</summary>
    static IFocus NextTabStop(Items<IFocus> widgets, int from, int step)
    {
        int at = from;
        do at = (at + step + widgets.Count) % widgets.Count;
        while (at != from && widgets[at].Node.Parent?.Get<ITyping>() is not null);
        return widgets[at];
    }

    static Vector2 Direction(Command command) => command switch
    {
        Command.Up => Vector2.UnitY,
        Command.Down => -Vector2.UnitY,
        Command.Left => -Vector2.UnitX,
        _ => Vector2.UnitX,
    };

    /// <summary>Whether the branch of the tree that holds one node comes after another node's, and hides that from pointers.</summary>
    bool LiesOver(Node upper, Node lower)
    {
        var (low, high) = lower.ScreenBounds;
        for (var branch = upper; branch.Parent is { } parent; branch = parent)
        {
            for (var other = lower; other is not null; other = other.Parent)
            {
                if (other.Parent == parent)
                {
                    return parent.Children.LastOrDefault(child => child == branch || child == other) != other
                        && scene.Pointers.Hits(branch, (low + high) / 2);
                }
            }
        }
        return false;
    }

    bool Cancel()
    {
        var buttons = Reachable();
        for (int i = buttons.Count - 1; i >= 0; i--)
        {
            if (buttons[i] is Button { Cancels: true } button)
            {
                button.Press();
                return true;
            }
        }
        var page = scene.Pointers.Hit(scene.Screen / 2)?.GetInParents<ICancel>();
        page?.Cancel();
        return page is not null;
    }

    /// <summary>Whether a pointer could press the node, were it scrolled into view.</summary>
    public bool IsReachable(Node node)
    {
        var (low, high) = node.ScreenBounds;
        var point = (low + high) / 2;
        var target = node;
        if (node.GetInParents<ScrollRect>() is { } scroll && !scroll.Node.Contains(point))
        {
            (low, high) = scroll.Node.ScreenBounds;
            point = (low + high) / 2;
            target = scroll.Node;
        }
        // Beyond the screen's edge nothing covers a widget, not even a page that blocks all input
        if (point != Vector2.Clamp(point, Vector2.Zero, scene.Screen)) return false;
        for (var hit = scene.Pointers.Hit(point); hit is not null; hit = hit.Parent)
            if (hit == target) return true;
        return false;
    }
}
