using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>One of the four sensitivities that each control device has: the value in force, and the user's own.</summary>
/// <param name="Row">The node of its slider.</param>
/// <param name="GamePadKey">Where the robot takes it for its own gamepad, whose sticks never pass through this program.</param>
sealed record SensitivityAxis(string Row, string Setting, int Default, ZylKeys? GamePadKey = null)
{
    /// <summary>What the end of a slider is to the robot: for driving, which it has no key for, and for the gimbal.</summary>
    public const float mSensitivityFactor = 1, mGimbalSensitivityFactor = 2;

    public static readonly SensitivityAxis
        FrontBack = new("MoveFBNode", "MoveFBSensitivity", 35),
        LeftRight = new("MoveLRNode", "MoveLRSensitivity", 35),
        Yaw = new("GimbalYawNode", "GimbalYawSensitivity", 50, ZylKeys.ZylVyrmekGamePadCtrlSensitivityYaw),
        Pitch = new("GimbalPitchNode", "GimbalPitchSensitivity", 40, ZylKeys.ZylVyrmekGamePadCtrlSensitivityPitch);

    public static IReadOnlyList<SensitivityAxis> All { get; } = [FrontBack, LeftRight, Yaw, Pitch];

    public int InForce(ControllerType device) => SettingManager.GetValue<int>("Control", $"{Setting}{(int)device}");

    public int Custom(ControllerType device) => SettingManager.GetValue<int>("Control", $"{Setting}Custom{(int)device}");

    public void PutInForce(ControllerType device, int value)
    {
        SettingManager.SetValue(value, "Control", $"{Setting}{(int)device}");
        if (device == ControllerType.CT_GamepPad) SendToGamePad();
    }

    public void Customise(ControllerType device, int value)
    {
        SettingManager.SetValue(value, "Control", $"{Setting}Custom{(int)device}");
        PutInForce(device, value);
    }

    /// <summary>From the slider's 0 to 100; its middle is 1 to the robot.</summary>
    public void SendToGamePad()
    {
        if (GamePadKey is not { } key) return;
        float value = InForce(ControllerType.CT_GamepPad) / 100f * mGimbalSensitivityFactor;
        ControllerFactory.Current.SendGamePadParameter(key, new ZylFloatParamValue(value));
    }
}
