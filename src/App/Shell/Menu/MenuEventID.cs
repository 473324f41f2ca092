namespace Wheelhouse.Shell;

/// <summary>What the menu's system tells its view.</summary>
public enum MenuEventID
{
    Event_PressEnterButton = 1,

    /// <summary>[string]: the application's version</summary>
    Event_UpdateVersion,

    /// <summary>[string]: the version of the robot's firmware, as shown</summary>
    Event_UpdateFirmVersion,
}
