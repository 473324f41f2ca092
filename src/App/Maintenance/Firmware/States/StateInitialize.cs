using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Looks at what an earlier run has left in the cache.</summary>
sealed class StateInitialize(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(FUEventID.Event_AppCacheCfgFinish, CheckAgain);
        mRoot.LoadLolcalCfg();
    }
}
