using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets a key, a mouse button or a gamepad's button press the button on its node, as long as a pointer could.</summary>
public sealed class WinButtonClick : Component
{
    [At(".")] readonly Button button = null!;
    Node? label;

    public Key KeyCode { get; set; }
    public PadButton? PadButton { get; set; }

    /// <summary>Whether a cap below the button tells what to press.</summary>
    public bool IsShowInfo { get; set; }

    public bool ButtonisCanClick => button is { Usable: true } && Scene.Focus.IsReachable(Node);

    bool KeyWentDown => KeyCode switch
    {
        Key.Return or Key.KeypadEnter => Scene.Input.WentDown(Key.Return) || Scene.Input.WentDown(Key.KeypadEnter),
        Key.MouseRight => Scene.Input.WentDown(KeyCode) && Scene.Input.Touches.Count == 0,   // a resting finger can count as one
        _ => Scene.Input.WentDown(KeyCode),
    };

    /// <summary>Presses a button for a gamepad: not while it is hidden or disabled, nor one with a shortcut while it is covered.</summary>
    public static void ButtonInvoke(Button button)
    {
        if (button.Node.Get<WinButtonClick>() is null or { ButtonisCanClick: true }) button.Press();
    }

    public string GetKeyCodeText() => KeyCode switch
    {
        Key.None => "",
        Key.Escape => "ESC",
        Key.RightShift => "R_SHIFT",
        Key.LeftShift => "L_SHIFT",
        Key.RightAlt => "R_ALT",
        Key.LeftAlt => "L_ALT",
        _ => KeyCode.ToString().Replace("Alpha", ""),
    };

    protected override void OnCreate()
    {
        if (!IsShowInfo) return;
        label = Scene.Open("ShortcutLabel", Node);
        label["Keys/Mouse"].Active = KeyCode == Key.MouseRight;
        Write(label["Keys/Cap"], KeyCode == Key.MouseRight ? "" : GetKeyCodeText());
        Write(label["Pad/Cap"], PadButton switch
        {
            Engine.PadButton.LeftShoulder => "LB",
            Engine.PadButton.RightShoulder => "RB",
            Engine.PadButton.Up => "↑",
            Engine.PadButton.Down => "↓",
            var other => $"{other}",
        });
    }

    protected override void OnUpdate(float seconds)
    {
        label?.Active = StandaloneControl.IsShowkeyboardShortcuts;
        // The Escape that has just closed a page isn't meant for the one beneath
        if (Scene.Focus.Acted) return;
        if (KeyWentDown || PadButton is { } pad && Scene.Input.WentDown(pad)) ButtonInvoke(button);
    }

    static void Write(Node cap, string text) => (cap.Active, cap.Get<Text>("Label").Value) = (text.Length > 0, text);
}
