using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The state in which nothing can be offered until a network or a robot comes.</summary>
sealed class StateLoadCheckCfgFailed(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(Event_NetChange, () => CheckAgainIf(HasNetwork));
        On(Event_DeviceConectChange, CheckAgainIf);
        mRoot.AnnounceState();
    }
}
