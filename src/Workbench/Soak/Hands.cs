/*
 * Turns a choice of control into the raw input events that a person's device would send, and runs
 * frames between them so that the program can react. A caller takes a node from InReach and hands
 * it to Work, which picks a device, scrolls the node into view and then points at it or focuses
 * and taps it. If that leaves a text field in editing, Write fills it. Cancel and Fidget need no
 * control. All draws come from the scene's random numbers, and steps go to the journal before they
 * are carried out.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Works a control with mouse, finger, keys or gamepad, whichever chance picks.</summary>
/// <param name="rightText">What a field asks for, such as the user's password; null where anything will do.</param>
sealed class Hands(Headless use, Journal journal, Func<InputField, string?> rightText)
{
    /// <summary>
    /// The order matters: Work casts a number to this, and the first two are the devices that need
    /// no focus.
    /// </summary>
    enum Device { Mouse, Finger, Keys, Gamepad }

    static readonly string[] texts =
    [
        "", " ", "0", "1", "7", "-1", "0.5", "255", "99999999999", "1e39", "NaN", "Milena", "robots4all", "12345678", "a@b",
        "机器人", "😀é", "<b>{0}</b>", "../up", "a;b,c|d\"e\\", new('W', 300),
    ];

    /// <summary>
    /// Left and right must stay last, because Work takes them for sliders with directions[2..].
    /// </summary>
    static readonly (Key Key, PadButton Button)[] directions =
        [(Key.Up, PadButton.Up), (Key.Down, PadButton.Down), (Key.Left, PadButton.Left), (Key.Right, PadButton.Right)];

    static readonly Key[] keys = Enum.GetValues<Key>().Except([Key.None, Key.F12]).ToArray();

    readonly Scene scene = use.Scene;
    readonly Random random = use.Scene.Random;
    readonly InputState input = use.Scene.Input;

    /// <summary>Whether fields that ask for something definite get other texts, too.</summary>
    public bool MakesMistakes { get; set; }

    /// <summary>All that a user could work now. While the sticks drive the robot, that takes a finger.</summary>
    public List<Node> InReach() =>
    [
        .. scene.All<Component>()
            .Where(static part => part is IFocus focus ? focus.Usable : part is IClick or IPress or IDrag && part.Running)
            .Select(static part => part.Node).Distinct().Where(scene.Focus.IsReachable),
    ];

    public void Work(Node control)
    {
        var widget = control.Get<IFocus>();
        // A control without IFocus can't be reached by keys or gamepad, so it draws from the first
        // two only.
        var device = !scene.Focus.Navigates ? Device.Finger : (Device)random.Next(widget is null ? 2 : 4);
        journal.Step($"{device} {control.Path}");
        journal.Report.Controls.Add(control.Path);
        // The search starts at the parent, so a scroll area that is itself the control isn't
        // scrolled within itself.
        control.Parent?.GetInParents<ScrollRect>()?.Show(control);
        if (device is Device.Mouse or Device.Finger)
        {
            Point(control, device == Device.Mouse ? InputState.Mouse : random.Next(2));
        }
        else
        {
            scene.Focus.Set(widget);   // the walk over all pages shows that arrows get there
            // A slider gets 1 to 7 presses to the left or right instead of a confirming tap.
            if (widget is Slider) Arrows(device, random.Pick(directions[2..]), random.Next(1, 8));
            else if (widget is not InputField || device == Device.Gamepad) Tap(device, (Key.Return, PadButton.A));
        }
        // Asked only after the input above, since that is what may have started the editing.
        if (widget is InputField { Editing: true } field) Write(field);
    }

    /// <summary>Escape, or the gamepad's B.</summary>
    public void Cancel()
    {
        // Keys stand twice in the list, so Escape comes two times out of three.
        var device = random.Pick(Device.Keys, Device.Keys, Device.Gamepad);
        journal.Step($"{device} cancel");
        Tap(device, (Key.Escape, PadButton.B));
    }

    /// <summary>Input that aims at nothing.</summary>
    public void Fidget()
    {
        // Drawn before the switch, whether or not the chosen case uses them.
        var (key, button, direction) = (random.Pick(keys), (PadButton)random.Next(15), random.Pick(directions));
        var place = scene.Screen * new Vector2(random.NextSingle(), random.NextSingle());
        switch (random.Next(5))
        {
            case 0: journal.Do($"key {key}", () => use.Tap(key)); break;
            case 1: journal.Do($"gamepad {button}", () => Tap(Device.Gamepad, (key, button))); break;
            case 2: journal.Do($"arrows {direction.Key}", () => Arrows(random.Pick(Device.Keys, Device.Gamepad), direction, 3)); break;
            case 3: journal.Do($"click at {place}", () => Click(InputState.Mouse, place, place, frames: 1)); break;
            default:
                input.Pointer(InputState.Mouse, PointerPhase.Move, place);
                journal.Do($"wheel at {place}", () => input.Scroll(new(0, random.Next(-9, 10))));
                break;
        }
    }

    void Point(Node control, int pointer)
    {
        use.Run();   // it may have been scrolled into view
        // The frame just run may have removed the control.
        if (control.Destroyed) return;
        var place = Headless.MiddleOf(control);
        // What takes neither clicks nor text is dragged each time, anything else once in 30.
        bool drags = control.Get<IClick>() is null && control.Get<InputField>() is null || random.OneIn(30);
        // The end lies up to a quarter of the screen away on each axis: at a width of 1024, at
        // most 256 to either side.
        var end = drags ? place + scene.Screen / 2 * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) : place;
        // The count is run twice, before and after the move, so a long press lasts 90 frames.
        Click(pointer, place, end, frames: random.OneIn(15) ? 45 : random.Next(4));
        // A second press where the first ended; for the mouse it is sent as a double click.
        if (random.OneIn(8)) Click(pointer, end, end, frames: 1, clicks: pointer == InputState.Mouse ? 2 : 1);
    }

    void Click(int pointer, Vector2 from, Vector2 to, int frames, int clicks = 1)
    {
        // Only a mouse hovers before it presses.
        if (pointer == InputState.Mouse) input.Pointer(pointer, PointerPhase.Move, from);
        input.Pointer(pointer, PointerPhase.Down, from, clicks: clicks);
        use.Run(frames);
        input.Pointer(pointer, PointerPhase.Move, to);
        use.Run(frames);
        input.Pointer(pointer, PointerPhase.Up, to, clicks: clicks);
        use.Run();
    }

    void Write(InputField field)
    {
        // Anything goes if the field asks for nothing definite, or in one of three cases while
        // mistakes are on.
        string text = (MakesMistakes && random.OneIn(3) ? null : rightText(field)) ?? random.Pick(texts);
        journal.Step($"type \"{text[..Math.Min(text.Length, 30)]}\"");
        // Selecting and deleting first makes the text replace the old content, even when the new
        // text is empty.
        use.Tap(Key.LeftControl, Key.A);
        use.Tap(Key.Backspace);
        use.Type(text);
        if (!random.OneIn(3)) use.Tap(Key.Return);
    }

    void Arrows(Device device, (Key, PadButton) direction, int times)
    {
        for (int i = 0; i < times; i++) Tap(device, direction);
    }

    void Tap(Device device, (Key Key, PadButton Button) either)
    {
        if (device == Device.Keys)
        {
            use.Tap(either.Key);
            return;
        }
        // A gamepad may have been pulled since the last tap, so one is plugged in when none is
        // left, reserved ones included.
        if (input.Gamepads.Count + input.ReservedGamepads.Count == 0) input.GamepadFound(0, "Gamepad");
        // Press and release each get a frame of their own, so that the program sees both.
        foreach (bool down in (bool[])[true, false])
        {
            input.Gamepad(0, either.Button, down);
            use.Run();
        }
    }
}
