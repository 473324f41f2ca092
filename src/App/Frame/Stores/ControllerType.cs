namespace Wheelhouse.Frame;

/// <summary>What the robot is driven with, as the setting "Control", "Controller" has it. Sensitivities are kept for each.</summary>
public enum ControllerType
{
    CT_Touchscreen,

    /// <summary>A gamepad at this machine.</summary>
    CT_BluetoothJoystick,
    CT_MouseKeyboard,

    /// <summary>The gamepad at the robot.</summary>
    CT_GamepPad,
}
