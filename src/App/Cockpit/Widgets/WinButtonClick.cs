using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets a key, a mouse button or a gamepad's button press the button on its node, as long as a pointer could.</summary>
public sealed class WinButtonClick : Component
{
    [At(".")] readonly Button button = null!;
    Node? label;

    /// <summary>By its place, as the keys that drive, so that no layout lets the two meet.</summary>
    public Key KeyCode { get; set; }
    public PadButton? PadButton { get; set; }

    /// <summary>Whether a cap below the button tells what to press.</summary>
    public bool IsShowInfo { get; set; }

    public bool ButtonisCanClick => button is { Usable: true } && Scene.Focus.IsReachable(Node);

    bool KeyWentDown => KeyCode switch
    {
        Key.Return or Key.KeypadEnter => Scene.Input.WentDown(Key.Return) || Scene.Input.WentDown(Key.KeypadEnter),
        Key.MouseRight => Scene.Input.WentDown(KeyCode) && Scene.Input.Touches.Count == 0,   // a resting finger can count as one
        _ => Scene.Input.WentDown(Scene.Input.KeyAt(KeyCode)),
    };

    /// <summary>Presses a button for a gamepad: not while it is hidden or disabled, nor one with a shortcut while it is covered.</summary>
    public static void ButtonInvoke(Button button)
    {
        if (button.Node.Get<WinButtonClick>() is null or { ButtonisCanClick: true }) button.Press();
    }

    public string GetKeyCodeText() => KeyCap.Name(KeyCode);

    protected override void OnCreate()
    {
        if (!IsShowInfo) return;
        label = Scene.Open("ShortcutLabel", Node);
        label["Keys/Mouse"].Active = KeyCode == Key.MouseRight;
        label["Keys/Cap"].Active = KeyCode is not (Key.None or Key.MouseRight);
        label.Get<KeyCap>("Keys/Cap").Place = KeyCode;
        label["Pad/Cap"].Active = PadButton is not null;
        label.Get<Text>("Pad/Cap/Label").Value = PadButton switch
        {
            Engine.PadButton.LeftShoulder => "LB",
            Engine.PadButton.RightShoulder => "RB",
            Engine.PadButton.Up => "↑",
            Engine.PadButton.Down => "↓",
            Engine.PadButton.Left => "←",
            Engine.PadButton.Right => "→",
            var other => $"{other}",
        };
    }

    protected override void OnUpdate(float seconds)
    {
        label?.Active = StandaloneControl.IsShowkeyboardShortcuts;
        // The Escape that has just closed a page isn't meant for the one beneath
        if (Scene.Focus.Acted) return;
        if (KeyWentDown || PadButton is { } pad && Scene.Input.WentDown(pad)) ButtonInvoke(button);
    }
}
