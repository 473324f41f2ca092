using System.Runtime.CompilerServices;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The robot installs and restarts, and tells the result when it is back.</summary>
sealed class StateDeviceUpgradeing(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    readonly object?[] progress = [0];
    string? mTartSSID;
    bool hadPopupTips;
    double lastLinked;

    static string? SSID => ZylConnectionController.Instance.TargetSSID;
    static double Now => Application.Current.Scene.Time;

    protected override void OnEnter()
    {
        On(Event_UpgradeStatus, OnUpgradeStatus);
        On(Event_DeviceConectChange, OnDeviceConnectChange);
        ZylNetworkManager.DefaultManager.OnSSIDChanged += OnSSIDChanged;
        (mTartSSID, hadPopupTips, lastLinked) = (SSID, false, Now);
        Root.AnnounceState();
    }

    protected override void OnUpdate()
    {
        Unsafe.Unbox<int>(progress[0]!) = Root.UpgradeProgress;
        EventMachine.SendEvent(Event_UpgradeProgress, progress);
        if (Root.Controller.IsConnect) lastLinked = Now;
        CheckAgainIf(Now - lastLinked >= StateWaitDeviceReboot.Seconds);
    }

    protected override void OnExit() => ZylNetworkManager.DefaultManager.OnSSIDChanged -= OnSSIDChanged;

    void OnUpgradeStatus(int status) => Root.ChangeState(status == 1 ? FirmwareUpgradeState.LastVersion : FirmwareUpgradeState.WaitInstall);

    /// <summary>On another network it may be another robot.</summary>
    void OnDeviceConnectChange(bool connected)
    {
        if (!connected || SSID == mTartSSID) return;
        CheckAgain();
        EventMachine.SendEvent(Event_UI2Exit);
    }

    void OnSSIDChanged(string? ssid)
    {
        if (Root.Controller.GetLinkMode() != LinkMode.AP || ssid == mTartSSID || hadPopupTips) return;
        hadPopupTips = true;
        Prompts.Tell("firmware_upgrade_popup_ssid_change_desc", "firmware_upgrade_popup_ssid_change_title");
    }
}
