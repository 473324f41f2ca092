/*
 * Loads the "Guidance" scene, announces the upgrade, and only then opens its page and completes
 * the loading bar.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The firmware upgrade has the screen.</summary>
sealed class StateFirmwareUpgrade : ApplicationState
{
    public override void Exit()
    {
        // The state can be left before Arrive has opened the page, so its existence is checked
        // first.
        if (UIViewRoot.ViewIsExist(ModuleType.MT_FirmwareUpgrade)) CommonEvents.CloseView(ModuleType.MT_FirmwareUpgrade);
        base.Exit();
    }

    protected override IEnumerator<Wait> Arrive()
    {
        yield return LoadWithProgress("Guidance");
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterFirmwareUpgrade);
        SendEnter<StateFirmwareUpgrade>();
        CommonEvents.OpenView(ModuleType.MT_FirmwareUpgrade);
        Loading.SetValue(1);
    }
}
