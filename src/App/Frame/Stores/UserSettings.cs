namespace Wheelhouse.Frame;

/// <summary>
/// The user's settings, each declared once. <see cref="SettingManager"/> holds their values, defaults and file;
/// templates name them by text.
/// </summary>
public static class UserSettings
{
    /// <summary>The control device in use.</summary>
    public static readonly UserSetting<ControllerType> Controller = new("Control", "Controller");

    /// <summary>Fires no beads upwards, where faces are.</summary>
    public static readonly UserSetting<bool> SafeMode = new("Control", "SafeMode");

    /// <summary>Aims by turning the device that the program runs on.</summary>
    public static readonly UserSetting<bool> Gyro = new("Control", "Gyro");

    public static readonly UserSetting<int> GyroSensitivity = new("Control", "GyroSensitivity");

    /// <summary>Fires by pressing harder on the screen.</summary>
    public static readonly UserSetting<bool> ForceTouch = new("Control", "ForceTouch");

    public static readonly UserSetting<int> ForceTouchSensitivity = new("Control", "ForceTouchSensitivity");

    /// <summary>Lets the gamepad rumble.</summary>
    public static readonly UserSetting<bool> HandheldVibrate = new("Control", "HandheldVibrate");

    /// <summary>The numbers of the custom speed level, in metres a second; "Land" is sideways.</summary>
    public static readonly UserSetting<float>
        ChassisMoveFSpeed = new("Control", "ChassisMoveFSpeed"),
        ChassisMoveBSpeed = new("Control", "ChassisMoveBSpeed"),
        ChassisLandMoveSpeed = new("Control", "ChassisLandMoveSpeed");

    /// <summary>How hard the custom speed level speeds up and brakes; "Land" is sideways.</summary>
    public static readonly UserSetting<float>
        ChassisMoveACCSpeed = new("Control", "ChassisMoveACCSpeed"),
        ChassisMoveBrakeACCSpeed = new("Control", "ChassisMoveBrakeACCSpeed"),
        ChassisLandMoveACCSpeed = new("Control", "ChassisLandMoveACCSpeed"),
        ChassisLandMoveBrakeACCSpeed = new("Control", "ChassisLandMoveBrakeACCSpeed");

    /// <summary>Whose sensitivities are in force: 1 for the user's own, those called "Custom".</summary>
    public static readonly DeviceSetting SensitivityMode = new("SensitivityMode");

    /// <summary>The sensitivities in force, in percent: for driving (forward, sideways) and for the gimbal.</summary>
    public static readonly DeviceSetting
        MoveFBSensitivity = new("MoveFBSensitivity"),
        MoveLRSensitivity = new("MoveLRSensitivity"),
        GimbalYawSensitivity = new("GimbalYawSensitivity"),
        GimbalPitchSensitivity = new("GimbalPitchSensitivity");

    /// <summary>The user's own sensitivities, kept while the default ones are in force.</summary>
    public static readonly DeviceSetting
        MoveFBSensitivityCustom = new("MoveFBSensitivityCustom"),
        MoveLRSensitivityCustom = new("MoveLRSensitivityCustom"),
        GimbalYawSensitivityCustom = new("GimbalYawSensitivityCustom"),
        GimbalPitchSensitivityCustom = new("GimbalPitchSensitivityCustom");

    /// <summary>The picture's quality, 0 to 2.</summary>
    public static readonly UserSetting<int> APPQuatily = new("Display", "APPQuatily");

    /// <summary>The form of the reticle: 0 is the round one, 1 the cross.</summary>
    public static readonly UserSetting<int> ReticleType = new("Display", "ReticleType");

    /// <summary>The colour of the robot's lights, "#RRGGBB".</summary>
    public static readonly UserSetting<string> RobotColor = new("Display", "RobotColor");

    /// <summary>Plays what the robot's microphone hears.</summary>
    public static readonly UserSetting<bool> Audio = new("Display", "Audio");

    public static readonly UserSetting<bool> AssistedDriving = new("Display", "AssistedDriving");

    /// <summary>Fills the whole window with the robot's picture.</summary>
    public static readonly UserSetting<bool> FPVFullDisplay = new("Display", "FPVFullDisplay");

    /// <summary>Shows the scales at the picture's edges that follow the gimbal.</summary>
    public static readonly UserSetting<bool> FPVGimbalScaleEnable = new("Display", "FPVGimbalScaleEnable");

    /// <summary>The parts of the lights' colour that was chosen last, 0 to 1.</summary>
    public static readonly UserSetting<float>
        ColorR = new("Display", "ColorR"),
        ColorG = new("Display", "ColorG"),
        ColorB = new("Display", "ColorB");

    /// <summary>The language's name, such as "zhHant".</summary>
    public static readonly UserSetting<string> Language = new("System", "Language");

    /// <summary>Allows the location to be asked for.</summary>
    public static readonly UserSetting<bool> GPS = new("System", "GPS");

    /// <summary>Whether the user agreed to usage figures.</summary>
    public static readonly UserSetting<bool> ProductImprove = new("System", "ProductImprove");
}
