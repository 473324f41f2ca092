namespace Wheelhouse.Frame;

/// <summary>A number that each control device has of its own, <c>UserSettings.GimbalYawSensitivity[ControllerType.CT_GamepPad]</c>.</summary>
public sealed class DeviceSetting(string key)
{
    readonly UserSetting<int>[] settings =
        [.. Enum.GetValues<ControllerType>().Select(device => new UserSetting<int>("Control", $"{key}{(int)device}"))];

    public UserSetting<int> this[ControllerType device] => settings[(int)device];
}
