/*
 * Keeps one "Control" setting per controller type, whose number ends the key: CT_GamepPad gives
 * "GimbalYawSensitivity3".
 */
namespace Wheelhouse.Frame;

/// <summary>A number of each control device: <c>UserSettings.GimbalYawSensitivity[ControllerType.CT_GamepPad]</c>.</summary>
public sealed class DeviceSetting(string key)
{
    readonly UserSetting<int>[] settings =
        [.. Enum.GetValues<ControllerType>().Select(device => new UserSetting<int>("Control", $"{key}{(int)device}"))];

    /// <summary>
    /// The number serves as index because the enum runs from 0 without gaps.
    /// </summary>
    public UserSetting<int> this[ControllerType device] => settings[(int)device];
}
