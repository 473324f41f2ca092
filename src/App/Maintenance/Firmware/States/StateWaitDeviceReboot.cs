using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Counts down while a robot restarts. No other state leads here.</summary>
sealed class StateWaitDeviceReboot(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    /// <summary>Seconds after which a restarting robot is given up.</summary>
    public const int totaltime = 300;

    protected override void OnEnter()
    {
        On(Event_UpgradeStatus, CheckAgain);
        On(Event_DeviceConectChange, CheckAgainIf);
        mRoot.AnnounceState();
        Run(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        for (int timedown = totaltime; timedown >= 0; timedown--)
        {
            EventMachine.SendEvent(Event_DeviceReBootProgress, timedown, totaltime);
            yield return Wait.Seconds(1);
        }
        CheckAgain();
    }
}
