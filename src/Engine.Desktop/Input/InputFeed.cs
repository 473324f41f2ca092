/*
 * Turns the SDL events that EventWatch has collected into calls on the stage's InputState. Deliver
 * runs once per picture, before the stage steps, and hands each event in order to a method for its
 * kind. What must outlast one event is kept in fields: the key each scancode was pressed as, the
 * slots of fingers, whether the left button is held as a pointer, and the gamepad last used. SDL
 * counts places from the top, the stage from the bottom, so heights are turned over on the way.
 */
using System.Numerics;
using System.Text;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>Tells a stage what people do with mouse, keyboard, fingers and gamepads.</summary>
sealed unsafe class InputFeed : IDisposable
{
    /// <summary>
    /// Lies left of and below the window, whose places start at 0.
    /// </summary>
    static readonly Vector2 outside = new(-1);

    readonly EventWatch watch = new();
    /// <summary>
    /// What each key was last pressed as, by scancode; SDL's scancodes stay below 512.
    /// </summary>
    readonly Key[] keys = new Key[512];
    /// <summary>
    /// The index of a finger is its pointer number for the stage; null marks a slot that the next
    /// finger may take.
    /// </summary>
    readonly List<(long Screen, long Finger)?> fingers = [];
    /// <summary>
    /// The left button went down as a pointer, not as a key, and is not up yet.
    /// </summary>
    bool pressing;
    /// <summary>
    /// SDL's instance number of the gamepad that Vibrate shakes; null after a key, mouse button or
    /// finger went down.
    /// </summary>
    int? inHand;

    /// <summary>The mouse points nowhere: it only turns, and its buttons are keys.</summary>
    public bool Locked { get; set; }

    /// <summary>Hands over what happened since the last call; places are pixels of a window of this size.</summary>
    /// <returns>Whether the desktop wants the picture again: it may forget what lay beneath another window.</returns>
    public bool Deliver(InputState input, int width, int height)
    {
        // FrameLoop draws the stage again when this is true, even if no step has drawn.
        bool uncovered = false;
        foreach (ref readonly var happened in watch.Take())
        {
            if (happened.Type is SdlEventType.PadAxis or SdlEventType.PadButtonDown) inHand = happened.Pad.Device;
            else if (happened.Type is SdlEventType.KeyDown or SdlEventType.MouseDown or SdlEventType.FingerDown) inHand = null;
            switch (happened.Type)
            {
                case SdlEventType.MouseMotion: Move(input, happened.Motion, height); break;
                case SdlEventType.MouseDown or SdlEventType.MouseUp: Click(input, happened.Button, height); break;
                case SdlEventType.MouseWheel: input.Scroll(new(happened.Wheel.ExactX, happened.Wheel.ExactY)); break;
                case SdlEventType.KeyDown or SdlEventType.KeyUp: Press(input, happened.Key); break;
                case SdlEventType.TextInput: input.Type(Read(happened.Text.Text)); break;
                case SdlEventType.TextEditing: input.Compose(Read(happened.Text.Text)); break;
                // Long compositions come as a pointer to the text, not as bytes within the event.
                case SdlEventType.TextEditingLong: input.Compose(TakeText((byte*)happened.LongText.Text)); break;
                case SdlEventType.FingerDown: Touch(input, PointerPhase.Down, happened.Finger, width, height); break;
                case SdlEventType.FingerMotion: Touch(input, PointerPhase.Move, happened.Finger, width, height); break;
                case SdlEventType.FingerUp: Touch(input, PointerPhase.Up, happened.Finger, width, height); break;
                case >= SdlEventType.PadAxis and <= SdlEventType.PadRemoved: Play(input, happened.Type, happened.Pad); break;
                case SdlEventType.Window when happened.Window.Change == SdlWindowChange.Exposed: uncovered = true; break;
                case SdlEventType.Window: Change(input, happened.Window.Change); break;
            }
        }
        return uncovered;
    }

    /// <summary>Shakes the gamepad that was heard of last, unless keys or fingers were since.</summary>
    public void Vibrate(float strength)
    {
        // Does nothing either when no gamepad is in hand or when SDL no longer finds one of that
        // number.
        if (inHand is not { } id || SDL_GameControllerFromInstanceID(id) is not (not 0 and var pad)) return;
        ushort motors = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        // A stronger shake also lasts longer: strength 0.5 gives 40 + 65 = 105 milliseconds,
        // strength 1 gives 300.
        SDL_GameControllerRumble(pad, motors, motors, milliseconds: (uint)(40 + 260 * strength * strength));
    }

    public void Dispose() => watch.Dispose();

    public static string Read(SdlEvent.Utf8 text)
    {
        // The text ends at the first zero byte, which must be there; what follows it in the buffer
        // is left out.
        ReadOnlySpan<byte> bytes = text;
        return Encoding.UTF8.GetString(bytes[..bytes.IndexOf((byte)0)]);
    }

    void Move(InputState input, in SdlEvent.MotionPart motion, int height)
    {
        // In a window 720 high, SDL's row 0 becomes 719 and row 719 becomes 0. When locked, only
        // the turning below is reported.
        if (!Locked) input.Pointer(InputState.Mouse, PointerPhase.Move, new(motion.X, height - 1 - motion.Y));
        input.Turn(new(motion.MovedX, -motion.MovedY));
    }

    void Click(InputState input, in SdlEvent.ButtonPart click, int height)
    {
        var key = click.Button switch
        {
            1 => Key.MouseLeft,
            2 => Key.MouseMiddle,
            3 => Key.MouseRight,
            4 => Key.MouseBack,
            5 => Key.MouseForward,
            _ => Key.None,
        };
        // A left press is a pointer unless the mouse is locked, and its release follows the press,
        // not the lock. A press made while locked leaves pressing false, so it is released as a
        // key even if the lock has ended meanwhile.
        bool down = click.State != 0;
        // A press that locks the mouse still gets its release.
        if (key == Key.MouseLeft && (down ? !Locked : pressing))
        {
            pressing = down;
            input.Pointer(InputState.Mouse, down ? PointerPhase.Down : PointerPhase.Up,
                new(click.X, height - 1 - click.Y), clicks: click.Clicks);
        }
        else if (down)
        {
            input.Press(key);
        }
        else
        {
            input.Release(key);
        }
    }

    void Press(InputState input, in SdlEvent.KeyPart press)
    {
        // The layout may change while a key is held: it is released as what it was pressed as.
        ref var key = ref keys[press.Scancode];
        // Repeats keep the key found at the first press, but still reach the stage as presses.
        if (press.State != 0 && press.Repeated == 0) key = KeyMap.Find(press.Scancode, press.Keycode);
        if (key == Key.None) return;
        if (press.State != 0) input.Press(key);
        else input.Release(key);
    }

    void Touch(InputState input, PointerPhase phase, in SdlEvent.FingerPart touch, int width, int height)
    {
        // The pad of a notebook reports its fingers too, but they already move the mouse.
        if (SDL_GetTouchDeviceType(touch.Screen) > 0) return;
        // With two fingers in slots 0 and 1, lifting the first empties slot 0 and the second stays
        // 1; a third finger then gets 0. Removing entries instead would renumber fingers that are
        // still down.
        int id = fingers.IndexOf((touch.Screen, touch.Finger));
        if (id < 0)
        {
            // Moves and lifts of a finger that holds no slot are dropped.
            if (phase != PointerPhase.Down) return;
            id = fingers.IndexOf(null);
            if (id < 0) { id = fingers.Count; fingers.Add(null); }
        }
        fingers[id] = phase == PointerPhase.Up ? null : (touch.Screen, touch.Finger);
        // SDL gives fingers as fractions of the window, from 0 to 1, so they are scaled to its
        // last pixel: at a width of 1280, 1 becomes 1279.
        input.Pointer(id, phase, new(touch.X * (width - 1), (1 - touch.Y) * (height - 1)), touch.Pressure);
    }

    static void Play(InputState input, SdlEventType type, in SdlEvent.PadPart pad)
    {
        switch (type)
        {
            // Here alone Device is SDL's index among the plugged-in devices; the other events
            // carry the instance number. The stage is therefore told the instance number, by which
            // later events find the same gamepad.
            case SdlEventType.PadAdded when SDL_GameControllerOpen(pad.Device) is var found and not 0:
                input.GamepadFound(SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(found)), Text(SDL_GameControllerName(found)));
                break;
            case SdlEventType.PadRemoved:
                SDL_GameControllerClose(SDL_GameControllerFromInstanceID(pad.Device));
                input.GamepadLost(pad.Device);
                break;
            // Axes and buttons beyond the last that the stage knows match no case and are ignored.
            case SdlEventType.PadAxis when pad.Control <= (int)PadAxis.RightTrigger:
                var axis = (PadAxis)pad.Control;
                // SDL's lowest value, -32768, would come out just below -1. Upright axes are
                // negated next, since SDL counts down as positive.
                float value = Math.Max(pad.Value / 32767f, -1);
                input.Gamepad(pad.Device, axis, axis is PadAxis.LeftY or PadAxis.RightY ? -value : value);
                break;
            case SdlEventType.PadButtonDown or SdlEventType.PadButtonUp when pad.Control <= (int)PadButton.Right:
                input.Gamepad(pad.Device, (PadButton)pad.Control, pad.State != 0);
                break;
        }
    }

    void Change(InputState input, SdlWindowChange change)
    {
        switch (change)
        {
            case SdlWindowChange.FocusGained or SdlWindowChange.FocusLost:
                input.Focus(change == SdlWindowChange.FocusGained);
                break;
            // While the button is held the pointer keeps its last place, so a drag may leave the
            // window.
            case SdlWindowChange.Leave when !pressing && !Locked:
                input.Pointer(InputState.Mouse, PointerPhase.Move, outside);
                break;
        }
    }
}
