using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The cache has the newest release, and the robot runs it or isn't there.</summary>
sealed class StateLastVersion(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(Event_NetChange, () => CheckAgainIf(HasNetwork && !mRoot.mServerFirmwareRelease.isValid));
        On(Event_DeviceConectChange, CheckAgain);
        mRoot.AnnounceState();
        mRoot.SendRelease(Event_UILastVersionInfo, mRoot.mAppFirmwareRelease, mRoot.mController.IsConnect);
    }
}
