namespace Wheelhouse.Settings;

/// <summary>What the pages of the settings ask of their frame.</summary>
public enum SettingEventID
{
    /// <summary>[int]: 1 for the touch screen, 2 for the robot's gamepad, 3 for keys and mouse</summary>
    ShowTutorialPanel,
}
