namespace Wheelhouse.Connection;

/// <summary>What a popup says of the robot's gamepad, of what is plugged into that, or of the robot's battery.</summary>
public enum GamePadStatusType
{
    None,
    GamePadConnected, GamePadDisConnected,
    GamePadMouseConnected, GamePadMouseDisConnected,
    GamePadKeybordConnected, GamePadKeybordDisConnected,
    GamePadLowBattery, DevicesLowBattery, DevicesLowestBattery,
}
