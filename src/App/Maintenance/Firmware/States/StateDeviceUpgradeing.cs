/*
 * Three things end this state: a status from the robot, a link on another network than at entry,
 * or too long a time without any link. Until then each update sends the progress and renews the
 * time of the last link while the robot is connected. The network's name at entry is the mark by
 * which a returning robot is told from a different one.
 */
using System.Runtime.CompilerServices;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The robot installs and restarts, and tells the result when it is back.</summary>
sealed class StateDeviceUpgradeing(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    readonly object?[] mProgress = [0];
    string? mTartSSID;
    bool hadPopupTips;
    double mLastLinked;

    static string? SSID => ZylConnectionController.Instance.TargetSSID;
    static double Now => Application.Current.Scene.Time;

    protected override void OnEnter()
    {
        On(Event_UpgradeStatus, OnUpgradeStatus);
        On(Event_DeviceConectChange, OnDeviceConnectChange);
        ZylNetworkManager.DefaultManager.OnSSIDChanged += OnSSIDChanged;
        mTartSSID = SSID;
        hadPopupTips = false;
        mLastLinked = Now;
        mRoot.AnnounceState();
    }

    protected override void OnUpdate()
    {
        // The number is written into the box that the array already holds, so nothing is allocated
        // per frame; a listener that keeps the array will see it change.
        Unsafe.Unbox<int>(mProgress[0]!) = mRoot.mUpdateUpgradeProgress;
        EventMachine.SendEvent(Event_UpgradeProgress, mProgress);
        if (mRoot.mController.IsConnect) mLastLinked = Now;
        // Last linked at second 100, the robot is given up at 400.
        CheckAgainIf(Now - mLastLinked >= StateWaitDeviceReboot.totaltime);
    }

    /// <summary>
    /// This handler is outside the subscriptions that the base class ends, so it has to be removed
    /// here.
    /// </summary>
    protected override void OnExit() => ZylNetworkManager.DefaultManager.OnSSIDChanged -= OnSSIDChanged;

    void OnUpgradeStatus(int status)
    {
        mRoot.ChangeState(status == 1 ? FirmwareUpgradeState.LastVersion : FirmwareUpgradeState.WaitInstall);
        CheckAgainIf(status == 1 && mRoot.IsRobotsOwnUpgrade);   // or the page would call an old version the newest
    }

    /// <summary>Hears of the link. On another network it may be another robot.</summary>
    void OnDeviceConnectChange(bool connected)
    {
        // Losing the link is part of the restart, and coming back on the same network only means
        // waiting on for the status.
        if (!connected || SSID == mTartSSID) return;
        CheckAgain();
        EventMachine.SendEvent(Event_UI2Exit);
    }

    void OnSSIDChanged(string? ssid)
    {
        // The flag allows one prompt per entry, however often the network changes.
        if (mRoot.mController.GetLinkMode() != LinkMode.AP || ssid == mTartSSID || hadPopupTips) return;
        hadPopupTips = true;
        Prompts.Tell("firmware_upgrade_popup_ssid_change_desc", "firmware_upgrade_popup_ssid_change_title",
            until: () => SSID == mTartSSID || mRoot.State != FirmwareUpgradeState.DeviceUpgradeing);
    }
}
