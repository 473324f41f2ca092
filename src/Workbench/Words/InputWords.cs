/*
 * Turns script lines into clicks, fingers, keys, mouse and gamepad input for the running
 * application. Clicks, fingers, typing and taps go to the script's Use directly. Held keys, mouse,
 * pad and focus go through Feed, which changes the scene's input state and then runs the
 * application. The pad words also pass through Plugged, so a script need not plug a gamepad in
 * first.
 */
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Words for pointers, keys and the gamepad. Each takes one frame.</summary>
sealed class InputWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        var use = script.Use;
        return
        [
            new("click PATH", "clicks the middle of a node", use.Click),
            new("press PATH ID", "puts a finger on a node", (string path, int id) => use.Press(path, id)),
            new("move ID RIGHT UP", "moves a finger by units of the canvas", (int id, float right, float up) =>
                use.Move(id, new(right, up))),
            new("release ID", "lifts a finger", use.Release),
            new("type TEXT", "types into the field in focus", use.Type),
            new("tap KEY", "presses a key and lets it go", (Key key) => use.Tap(key)),
            new("key KEY down|up", "holds or releases a key: W, Tab, MouseLeft", (Key key, bool down) =>
                Feed(down ? input => input.Press(key) : input => input.Release(key))),
            new("mouse RIGHT UP", "moves the mouse by pixels", (float right, float up) => Feed(input => input.Turn(new(right, up)))),
            new("pad AXIS VALUE", "moves a stick or trigger: LeftY 0.5", (PadAxis axis, float value) =>
                Feed(input => Plugged(input).Gamepad(0, axis, value))),
            new("pad BUTTON down|up", "holds or releases a gamepad button", (PadButton button, bool down) =>
                Feed(input => Plugged(input).Gamepad(0, button, down))),
            new("pad unplug", "unplugs the gamepad; its next use plugs it in", () => Feed(input => Plugged(input).GamepadLost(0))),
            new("focus on|off", "gives the window the focus or takes it away", (bool on) => Feed(input => input.Focus(on))),
        ];

        // The change comes before the run, so that the frame that follows already sees it.
        void Feed(Action<InputState> action)
        {
            action(use.Scene.Input);
            use.Run();
        }
    }

    static InputState Plugged(InputState input)
    {
        // Reserved gamepads count too, so no second one is added beside them. With none at all,
        // even "pad unplug" first adds one and then loses it.
        if (input.Gamepads.Count + input.ReservedGamepads.Count == 0) input.GamepadFound(0, "Script");
        return input;
    }
}
