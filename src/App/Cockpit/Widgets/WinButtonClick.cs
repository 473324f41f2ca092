using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>Lets a key or a mouse button press the button on its node, as long as a pointer could.</summary>
public sealed class WinButtonClick : Component
{
    [At(".")] readonly Button button = null!;

    public Key KeyCode { get; set; }

    public bool ButtonisCanClick => Running && button.Usable && Scene.Focus.IsReachable(Node);

    /// <summary>Presses a button for a gamepad: not while it is hidden or disabled, nor one with a shortcut while it is covered.</summary>
    public static void ButtonInvoke(Button button)
    {
        if (button.Node.Get<WinButtonClick>() is null or { ButtonisCanClick: true }) button.Press();
    }

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Input.WentDown(KeyCode)) ButtonInvoke(button);
    }
}
