using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The cache has the newest release, and the robot runs it or isn't there.</summary>
sealed class StateLastVersion(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(Event_NetChange, () => CheckAgainIf(HasNetwork && !Root.ServerRelease.isValid));
        On(Event_DeviceConectChange, CheckAgain);
        Root.AnnounceState();
        Root.SendRelease(Event_UILastVersionInfo, Root.AppRelease, Root.Controller.IsConnect);
    }
}
