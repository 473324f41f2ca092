using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>One of the four sensitivities that each control device has: the value in force, and the user's own.</summary>
/// <param name="Row">The node of its slider.</param>
/// <param name="GamePadKey">Where the robot takes it for its own gamepad, whose sticks never pass through this program.</param>
sealed record SensitivityAxis(string Row, DeviceSetting Current, DeviceSetting Own, int Default, ZylKeys? GamePadKey = null)
{
    /// <summary>What the end of a slider is to the robot: for driving, which it has no key for, and for the gimbal.</summary>
    public const float mSensitivityFactor = 1, mGimbalSensitivityFactor = 2;

    public static readonly SensitivityAxis
        FrontBack = new("MoveFBNode", UserSettings.MoveFBSensitivity, UserSettings.MoveFBSensitivityCustom, 35),
        LeftRight = new("MoveLRNode", UserSettings.MoveLRSensitivity, UserSettings.MoveLRSensitivityCustom, 35),
        Yaw = new("GimbalYawNode", UserSettings.GimbalYawSensitivity, UserSettings.GimbalYawSensitivityCustom, 50,
            ZylKeys.ZylVyrmekGamePadCtrlSensitivityYaw),
        Pitch = new("GimbalPitchNode", UserSettings.GimbalPitchSensitivity, UserSettings.GimbalPitchSensitivityCustom, 40,
            ZylKeys.ZylVyrmekGamePadCtrlSensitivityPitch);

    public static IReadOnlyList<SensitivityAxis> All { get; } = [FrontBack, LeftRight, Yaw, Pitch];

    public int InForce(ControllerType device) => Current[device].Value;

    public int Custom(ControllerType device) => Own[device].Value;

    public void PutInForce(ControllerType device, int value)
    {
        Current[device].Value = value;
        if (device == ControllerType.CT_GamepPad) SendToGamePad();
    }

    public void Customise(ControllerType device, int value)
    {
        Own[device].Value = value;
        PutInForce(device, value);
    }

    /// <summary>Tells the robot how fast its gamepad turns the gimbal: 1 for the middle of the slider, which runs from 0 to 100.</summary>
    public void SendToGamePad()
    {
        if (GamePadKey is not { } key) return;
        float value = InForce(ControllerType.CT_GamepPad) / 100f * mGimbalSensitivityFactor;
        ControllerFactory.Current.SendGamePadParameter(key, new ZylFloatParamValue(value));
    }
}
