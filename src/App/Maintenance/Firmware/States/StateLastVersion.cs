using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The cache has the newest release, and the robot runs it or isn't there.</summary>
sealed class StateLastVersion(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    /// <summary>A robot that has installed its own firmware once more ends here too, however old that is.</summary>
    bool IsRobotBehind =>
        Root.DeviceRelease.isValid && FirmwareUtils.CompareVersion(Root.AppRelease.version, Root.DeviceRelease.version) > 0;

    protected override void OnEnter()
    {
        On(Event_NetChange, () => CheckAgainIf(HasNetwork && !Root.ServerRelease.isValid));
        On(Event_DeviceConectChange, CheckAgain);
        On(Event_UI2Exit, () => CheckAgainIf(IsRobotBehind));
        Root.AnnounceState();
        Root.SendRelease(Event_UILastVersionInfo, Root.AppRelease, Root.Controller.IsConnect);
    }
}
