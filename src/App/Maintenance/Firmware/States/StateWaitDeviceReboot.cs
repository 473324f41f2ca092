using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Counts down while a robot restarts. No other state leads here.</summary>
sealed class StateWaitDeviceReboot(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    /// <summary>After so long, a restarting robot is given up.</summary>
    public const int Seconds = 300;

    protected override void OnEnter()
    {
        On(Event_UpgradeStatus, CheckAgain);
        On(Event_DeviceConectChange, CheckAgainIf);
        Root.AnnounceState();
        Run(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        for (int left = Seconds; left >= 0; left--)
        {
            EventMachine.SendEvent(Event_DeviceReBootProgress, left, Seconds);
            yield return Wait.Seconds(1);
        }
        CheckAgain();
    }
}
