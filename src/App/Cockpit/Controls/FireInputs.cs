using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Cockpit;

/// <summary>Everything by which a user asks to fire. Only what belongs to the control device counts.</summary>
sealed class FireInputs
{
    /// <summary>The hardest press that a screen can tell, on the scale of the setting.</summary>
    const float FullPressure = 20 / 3f;

    readonly InputDevice device;
    readonly Node left, right;
    readonly IDataNode forceTouch = SettingManager.GetSettingData("Control", "ForceTouch")!;
    readonly IDataNode forceSensitivity = SettingManager.GetSettingData("Control", "ForceTouchSensitivity")!;
    Input held, tapped;

    [Flags]
    enum Input { None = 0, LeftButton = 1, RightButton = 2, PadClick = 4, MouseClick = 8 }

    public FireInputs(InputDevice device, Component owner, Node left, Node right)
    {
        (this.device, this.left, this.right) = (device, left, right);
        owner.Bus(ElementEventID.Event_LeftJoystickTouch, (bool down, Vector2 at) => OnButtonTouch(Input.LeftButton, left, down, at));
        owner.Bus(ElementEventID.Event_RightJoystickTouch, (bool down, Vector2 at) => OnButtonTouch(Input.RightButton, right, down, at));
        owner.Bus(CommonEventID.Event_GamePadFire, (bool down) => Set(Input.PadClick, CT_GamepPad, down));
        owner.Bus(CommonEventID.Event_GamePadMouseLeftButton, (bool down) => Set(Input.MouseClick, CT_GamepPad, down));
    }

    /// <summary>A firm press anywhere fires in place of the buttons.</summary>
    bool ByPressure => forceTouch.GetValue<bool>() && device.FeelsPressure;

    /// <summary>Whether this frame is to fire. A press that was over before the frame counts once.</summary>
    public bool Step()
    {
        bool pressed = (held | tapped) != Input.None;
        tapped = Input.None;
        Show(left, Input.LeftButton);
        Show(right, Input.RightButton);
        return device.Type switch
        {
            CT_BluetoothJoystick => device.Pad.Fire,
            CT_MouseKeyboard => device.Keys.Fire,
            CT_Touchscreen when ByPressure => IsPressedFirmly(),
            _ => pressed,
        };
    }

    public void Release() => held = tapped = Input.None;

    /// <summary>The buttons lie over the sticks and leave their fingers to them, so that one thumb aims and fires.</summary>
    void OnButtonTouch(Input input, Node button, bool down, Vector2 place)
    {
        if (!down || button.Contains(place)) Set(input, CT_Touchscreen, down);
    }

    void Set(Input input, ControllerType of, bool down)
    {
        if (!down) held &= ~input;
        else if (device.Type == of) (held, tapped) = (held | input, input);
    }

    bool IsPressedFirmly()
    {
        float firm = (7 - forceSensitivity.GetValue<int>()) / FullPressure;
        foreach (var touch in device.Scene.Input.Touches)
            if (touch.Phase is PointerPhase.Down or PointerPhase.Move && touch.Pressure > firm) return true;
        return false;
    }

    void Show(Node button, Input input)
    {
        button.Active = device.Type == CT_Touchscreen && !ByPressure;
        button.Get<States>()!.Set("pressed", (held & input) != 0);
    }
}
