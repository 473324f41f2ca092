/*
 * Shows the firmware page and the menu's badge in the states of an upgrade. ToReady leads to the
 * menu and ToPage goes on through the badge to the page; from there a state is reached in one of
 * three ways. Show sends the interface an event with the wanted state, Installing clicks the real
 * button and lets time pass, and the remaining pages change the virtual robot or the upgrade
 * system itself.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Virtual;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace Wheelhouse.Workbench;

/// <summary>The firmware page in its states, and the menu's badge.</summary>
sealed class FirmwarePages : IPageList
{
    const string Badge = "FirmwareUpgradeStateInfo/ImageBg", Install = "PageWaitInstall/Root/ButtonOK";

    public IEnumerable<Page> Pages =>
    [
        new("FirmwareBadge", use =>
        {
            ToReady(use);
            Show(use, HaveNewCfgDown);
        }),
        new("FirmwareChecking", use => Show(ToPage(use), LoadCheckingCfg)),
        new("FirmwareDownload", use =>
        {
            // This changes the state of the upgrade system itself, where Show only sends an event
            // about it. The call goes through InFrame, as the events do.
            ToPage(use).InFrame(() => SystemManager.FindSystem<SystemFirmwareUpgrade>()!.ChangeState(HaveNewCfgDown));
            use.Seconds(0.5f);
        }),
        new("FirmwareDownloading", use =>
        {
            Show(ToPage(use), Downloading);
            // Sent after Show, so that the page is already in the Downloading state when the
            // progress arrives. The notes are six equal long lines, which makes both the wrapping
            // and the height of the column visible.
            use.InFrame(() => EventMachine.SendEvent(FUEventID.Event_DownlaodProgress, 0.456f, "00.06.0200", 222_717_542, "2026/05/12",
                string.Join('\n', Enumerable.Repeat("A line of the release's notes that is too long for one row of this column", 6))));
            use.Run();
        }),
        new("FirmwareReady", use => ToPage(use)) { Parts = ["FirmwareRelease"] },
        new("FirmwareLowBattery", use =>
        {
            ToPage(use);
            Steps.Robot.Push(ZylKeys.ZylVyrmekBatteryPowerPercent, """{"value":49}""");
            use.Seconds(0.5f);
        }),
        new("FirmwareNoRobot", use =>
        {
            ToPage(use);
            Steps.Robot.Drop();
            use.Seconds(0.5f);
        }),
        new("FirmwareSending", use => Installing(use, 2)),
        new("FirmwareInstalling", use => Installing(use, 4)),
        new("FirmwareFinished", use => Installing(use, 13)),
        new("FirmwareFailed", use =>
        {
            // Ordered before the installation starts, so that it is already in place when the
            // button is clicked.
            Steps.Robot.Get<MishapsModule>().Order(Mishap.Install);
            Installing(use, 9);
        }),
        new("FirmwareUpToDate", use =>
        {
            ToPage(use);
            // The robot is given the same version that the FirmwareDownloading page names, while
            // the page is already open.
            Steps.Robot.Get<Virtual.FirmwareModule>().Flash("00.06.0200");
            use.Seconds(0.5f);
        }),
    ];

    /// <summary>Leads from the start to the menu, with the new firmware downloaded.</summary>
    static void ToReady(Headless use)
    {
        use.ToMenu();
        use.Seconds(1);
    }

    static Headless ToPage(Headless use)
    {
        ToReady(use);
        use.Click(Badge);
        use.Seconds(2);
        return use;
    }

    /// <summary>
    /// The time after the click decides which stage is seen: 2 seconds for sending, 4 for
    /// installing, 13 for finished, and 9 for the failure with a mishap ordered. If the virtual
    /// installation changes its pace, these numbers have to follow.
    /// </summary>
    static void Installing(Headless use, float seconds)
    {
        ToPage(use).Click(Install);
        use.Seconds(seconds);
    }

    /// <summary>Shows a state of the upgrade that passes too quickly on this machine.</summary>
    static void Show(Headless use, FirmwareUpgradeState state)
    {
        use.InFrame(() => EventMachine.SendEvent(FUEventID.Event_UIChangeState, state, true));
        use.Seconds(0.5f);
    }
}
