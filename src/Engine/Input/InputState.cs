using System.Numerics;

namespace Engine;

/// <summary>
/// What people do at the machine. The window, or a test, reports it at any moment; the scene takes it in at the start of a frame,
/// in order, so that not even a click shorter than a frame is lost.
/// </summary>
public sealed class InputState
{
    /// <summary>The pointer of the mouse; fingers count from 0.</summary>
    public const int Mouse = -1;

    readonly List<InputEvent> waiting = [];
    readonly List<InputEvent> events = [];
    readonly List<Key> held = [], pressed = [], released = [];
    readonly List<Touch> touches = [];
    readonly List<Gamepad> gamepads = [], reserved = [];

    /// <summary>What a field took before the input method was done. Some type it afterwards, into the next field.</summary>
    string left = "";

    /// <summary>Keys that are down, in the order in which they went down.</summary>
    public Items<Key> Held => new(held);

    /// <summary>Keys that went down in this frame.</summary>
    public Items<Key> Pressed => new(pressed);

    /// <summary>Fingers on the screen, and those lifted in this frame.</summary>
    public Items<Touch> Touches => new(touches);

    public Items<Gamepad> Gamepads => new(gamepads);

    /// <summary>The gamepad that is set aside, or none. Widgets don't hear it, and it is not among the <see cref="Gamepads"/>.</summary>
    public Items<Gamepad> ReservedGamepads => new(reserved);

    /// <summary>Whether the first gamepad is set aside, and after it the next one that is plugged in.</summary>
    public bool ReservesGamepad
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            var (from, to) = value ? (gamepads, reserved) : (reserved, gamepads);
            if (from.Count == 0) return;
            to.Add(from[0]);
            from.RemoveAt(0);
        }
    }

    /// <summary>Where the mouse is, in pixels from the lower left corner.</summary>
    public Vector2 MousePosition { get; private set; }

    /// <summary>Where the first pointer went down in this frame, whatever lies there; null when none did.</summary>
    public Vector2? PointerDown { get; private set; }

    /// <summary>How far the mouse moved in this frame, also while it is locked.</summary>
    public Vector2 MouseMovement { get; private set; }

    /// <summary>Whether there is a mouse: it has been heard of.</summary>
    public bool MouseSeen { get; private set; }

    public Vector2 Scrolled { get; private set; }
    public bool Focused { get; private set; } = true;

    /// <summary>Off: a finger that comes down while another is on the screen is ignored until it is lifted.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>Text that an input method is still composing.</summary>
    public string Composition { get; private set; } = "";

    /// <summary>What happened since the last frame, in order.</summary>
    internal Items<InputEvent> Events => new(events);

    /// <summary>The key that lies where this one does on an American keyboard: Z for W on a French one. The window knows.</summary>
    public Func<Key, Key> KeyAt { get; set; } = static place => place;

    public bool IsHeld(Key key) => held.Contains(key);
    public bool WentDown(Key key) => pressed.Contains(key);
    public bool WentUp(Key key) => released.Contains(key);

    /// <summary>Whether the button went down in this frame, on any gamepad.</summary>
    public bool WentDown(PadButton button)
    {
        foreach (var e in events)
            if (e.Kind == InputKind.PadDown && e.Button == button) return true;
        return false;
    }

    /// <summary>A finger, or the mouse with its left button, which is a key as well.</summary>
    public void Pointer(int id, PointerPhase phase, Vector2 position, float pressure = 1, int clicks = 1)
    {
        if (id == Mouse && phase == PointerPhase.Down) Press(Key.MouseLeft);
        else if (id == Mouse && phase == PointerPhase.Up) Release(Key.MouseLeft);
        waiting.Add(new(InputKind.Pointer) { Id = id, Phase = phase, Position = position, Value = pressure, Clicks = clicks });
    }

    /// <summary>The wheel turned, in notches: right and up are positive.</summary>
    public void Scroll(Vector2 notches) => waiting.Add(new(InputKind.Scroll) { Position = notches });

    /// <summary>The mouse moved by so many pixels, whether or not the pointer could follow.</summary>
    public void Turn(Vector2 movement) => waiting.Add(new(InputKind.Turn) { Position = movement });

    public void Press(Key key) => waiting.Add(new(InputKind.KeyDown) { Key = key });
    public void Release(Key key) => waiting.Add(new(InputKind.KeyUp) { Key = key });
    public void Type(string text) => waiting.Add(new(InputKind.Type) { Text = text });
    public void Compose(string text) => waiting.Add(new(InputKind.Compose) { Text = text });
    public void GamepadFound(int id, string name) => waiting.Add(new(InputKind.PadFound) { Id = id, Text = name });
    public void GamepadLost(int id) => waiting.Add(new(InputKind.PadLost) { Id = id });
    public void Gamepad(int id, PadAxis axis, float value) => waiting.Add(new(InputKind.PadAxis) { Id = id, Axis = axis, Value = value });
    public void Gamepad(int id, PadButton button, bool down) =>
        waiting.Add(new(down ? InputKind.PadDown : InputKind.PadUp) { Id = id, Button = button });
    public void Focus(bool focused) => waiting.Add(new(focused ? InputKind.FocusGained : InputKind.FocusLost));

    /// <summary>Gives the field what is being composed, as if it were done.</summary>
    internal string TakeComposition()
    {
        (left, Composition) = (Composition, "");
        return left;
    }

    /// <summary>Takes in what happened since the last frame.</summary>
    internal void Step()
    {
        pressed.Clear();
        released.Clear();
        events.Clear();
        touches.RemoveAll(static t => t.Phase is PointerPhase.Up or PointerPhase.Cancel);
        for (int i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Phase = PointerPhase.Move, Movement = default };
        MouseMovement = default;
        Scrolled = default;
        PointerDown = null;
        foreach (var happened in waiting) Take(happened);
        waiting.Clear();
    }

    void Take(in InputEvent e)
    {
        if (!MultiTouch && IsSecondFinger(e)) return;
        if (e.Kind is not (InputKind.PadDown or InputKind.PadUp) || reserved is not [var own] || own.Id != e.Id) events.Add(e);
        if (e is { Kind: InputKind.Pointer, Phase: PointerPhase.Down }) PointerDown ??= e.Position;
        if (e is { Kind: InputKind.KeyDown, Key: < Key.MouseLeft } or { Kind: InputKind.Compose, Text: not "" }) left = "";
        switch (e.Kind)
        {
            case InputKind.Pointer when e.Id == Mouse:
                MousePosition = e.Position;
                MouseSeen = true;
                break;
            case InputKind.Pointer: TakeTouch(e); break;
            case InputKind.Scroll: Scrolled += e.Position; break;
            case InputKind.Turn: MouseMovement += e.Position; break;
            case InputKind.KeyDown or InputKind.KeyUp: TakeKey(e.Key, e.Kind == InputKind.KeyDown); break;
            case InputKind.Compose: Composition = e.Text!; break;
            case InputKind.Type when e.Text == left: events.RemoveAt(events.Count - 1); break;
            case InputKind.Type: Composition = ""; break;
            case InputKind.PadFound: (ReservesGamepad && reserved.Count == 0 ? reserved : gamepads).Add(new Gamepad(e.Id, e.Text!)); break;
            case InputKind.PadLost when Find(e.Id) is { } pad: (reserved.Contains(pad) ? reserved : gamepads).Remove(pad); break;
            case InputKind.PadAxis: Find(e.Id)?.Set(e.Axis, e.Value); break;
            case InputKind.PadDown or InputKind.PadUp: Find(e.Id)?.Set(e.Button, e.Kind == InputKind.PadDown); break;
            case InputKind.FocusGained or InputKind.FocusLost: TakeFocus(e.Kind == InputKind.FocusGained); break;
        }
    }

    bool IsSecondFinger(in InputEvent e)
    {
        if (e is not { Kind: InputKind.Pointer, Phase: PointerPhase.Down, Id: not Mouse }) return false;
        foreach (var touch in touches)
            if (touch.Id != e.Id && touch.Phase is PointerPhase.Down or PointerPhase.Move) return true;
        return false;
    }

    void TakeKey(Key key, bool down)
    {
        bool control = IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftCommand) || IsHeld(Key.RightCommand);
        events[^1] = events[^1] with { With = new(IsHeld(Key.LeftShift) || IsHeld(Key.RightShift), control) };
        if (down == held.Contains(key))
        {
            events[^1] = events[^1] with { Repeats = true };
            return;
        }
        if (down) { held.Add(key); pressed.Add(key); }
        else { held.Remove(key); released.Add(key); }
    }

    void TakeTouch(in InputEvent e)
    {
        int id = e.Id, i = touches.Count - 1;
        while (i >= 0 && touches[i].Id != id) i--;
        var phase = e.Phase;
        if (i < 0)
        {
            if (phase == PointerPhase.Down) touches.Add(new(id, phase, e.Position, default, e.Value));
            return;
        }
        var touch = touches[i];
        // A finger that came down in this frame stays "Down" for it, however far it has moved since.
        if (phase == PointerPhase.Move) phase = touch.Phase;
        touches[i] = new(id, phase, e.Position, touch.Movement + e.Position - touch.Position, e.Value);
    }

    /// <summary>Whatever was held is let go: a robot must not drive on because another window came to the front.</summary>
    void TakeFocus(bool focused)
    {
        Focused = focused;
        if (focused) return;
        released.AddRange(held);
        held.Clear();
        foreach (var pad in gamepads.Concat(reserved)) pad.Release();
        for (int i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Phase = PointerPhase.Cancel };
    }

    Gamepad? Find(int id)
    {
        foreach (var pad in gamepads) if (pad.Id == id) return pad;
        return reserved is [var own] && own.Id == id ? own : null;
    }
}

/// <summary>A finger on the screen: position and movement of this frame in pixels, from the lower left corner.</summary>
public readonly record struct Touch(int Id, PointerPhase Phase, Vector2 Position, Vector2 Movement, float Pressure);
