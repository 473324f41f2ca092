/*
 * Shows the firmware upgrade as pages under one view and turns the user's presses into events for
 * the logic behind it. OnCreate subscribes to the bus, and from then on events drive the view:
 * OnStateChange stores the state, locks the ways out and lets ShowPage swap the pages, while the
 * info and progress handlers fill the panels. m_currentState and mLastPage can disagree, since a
 * failed check changes the state but leaves the page standing. The outcome of an upgrade comes as
 * an event of its own and is shown as a prompt, held in mResult.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;
using static Wheelhouse.Frame.Languages;

namespace Wheelhouse.Maintenance;

/// <summary>The firmware page: one sub-page for each state of the firmware system, and the prompts that tell the result.</summary>
public sealed class ViewFirmwareUpgrade : UIView
{
    const int LeastBattery = 50;

    [At("TopBar/BackButton")] readonly Button mExitBtn = null!;
    [At("TopBar/RobotInfoNode")] readonly Node mConnectRoot = null!;
    [At("PageChecking/Image")] readonly UISpriteAnimation mCheckUISpriteAnim = null!;
    [At("PageLastVersion/LastVersion")] readonly Node mLastVersionRoot = null!;
    [At("PageLastVersion/LastVersion/text")] readonly Text mLastVersionText = null!;
    [At("PageLastVersion/HadDownRoot")] readonly ReleasePanel mHadDownRoot = null!;
    [At("PageWaitDown/Root")] readonly ReleasePanel mWaitDown = null!;
    [At("PageDowning/Root")] readonly ReleasePanel mDowning = null!;
    [At("PageDowning/Root/Progress")] readonly ProgressLine mDownProgress = null!;
    [At("PageWaitInstall/Root")] readonly ReleasePanel mWaitInstall = null!;
    [At("PageWaitInstall/Root/ButtonOK")] readonly Button mWaitInstallBtn = null!;
    [At("PageWaitInstall/Root/desc")] readonly States WaitInstallTips = null!;
    [At("PageTranslatting/Root")] readonly ReleasePanel mTransfer = null!;
    [At("PageTranslatting/Root/Progress")] readonly ProgressLine mTransProgress = null!;
    [At("PageChecking")] readonly Node mPageChecking = null!;
    [At("PageWaitDown")] readonly Node mPageWaitDown = null!;
    [At("PageDowning")] readonly Node mPageDowning = null!;
    [At("PageWaitInstall")] readonly Node mPageWaitInstall = null!;
    [At("PageTranslatting")] readonly Node mPageTranslatting = null!;
    [At("PageInstalling")] readonly Node mPageInstalling = null!;
    [At("PageLastVersion")] readonly Node mPageLastVersion = null!;
    [At("PageUpdateFailed")] readonly Node mPageUpdateFailed = null!;
    FirmwareUpgradeState m_currentState;
    Node? mLastPage;
    ViewInfoShow? mResult;

    /// <summary>
    /// mResult may still refer to a prompt that is gone, so Destroyed is tested too; a null mResult
    /// doesn't match the pattern either.
    /// </summary>
    bool isShowUpgradeStatus => mResult is { Destroyed: false };

    protected override void OnCreate()
    {
        this.Bus(Event_UIChangeState, OnStateChange);
        this.Bus(Event_UILastVersionInfo, OnUpdatedLastVersionInfo);
        this.Bus(Event_UIUpdateWaitDownInfo, OnUpdateWaitDownInfo);
        this.Bus(Event_DownlaodProgress, OnUpdateDownProgress);
        this.Bus(Event_UIUpdateWaitInstallInfo, OnUpdateWaitInstallInfo);
        this.Bus(Event_UploadProgress, OnUpdateUploadProgress);
        this.Bus(Event_UpgradeStatus, OnUpgradeStatus);
        HideResidentMessage();
    }

    void OnExit() => EventMachine.SendEvent(Event_UI2Exit);
    void OnClickDown() => EventMachine.SendEvent(Event_UIClickDown);
    void OnClickUpdate() => EventMachine.SendEvent(Event_UIClickUpdate);
    void OnConectDevice() => CommonEvents.OpenView(ModuleType.MT_QXConnection);
    void OnReTryUpgrade() => mPageUpdateFailed.Active = false;

    void OnStateChange(FirmwareUpgradeState state)
    {
        // A repeated state does nothing, so the page isn't started again and the network prompt
        // isn't opened twice.
        if (state == m_currentState) return;
        m_currentState = state;
        if (state == DeviceUpgradeing) mResult?.Withdraw();   // the robot tries again by itself
        // The exit stays locked until the reboot is over, but the connection node is back one step
        // earlier, in WaitDeviceReboot.
        mExitBtn.Interactable = state is not (UpLoadtoDevice or DeviceUpgradeing or WaitDeviceReboot);
        mConnectRoot.Active = state is not (UpLoadtoDevice or DeviceUpgradeing);
        if (state != LoadCheckCfgFailed)
        {
            ShowPage(state);
        }
        else if (!isShowUpgradeStatus)
        {
            // The last page stays beneath this prompt. It is left out while a result prompt is
            // open, and its until condition ends it when the state moves on or the view is
            // destroyed.
            Prompts.Tell("firmware_upgrade_network_error", "common_popup_title_tip", OnExit, "common_return_btn",
                until: () => Destroyed || m_currentState != LoadCheckCfgFailed);
        }
    }

    void ShowPage(FirmwareUpgradeState state)
    {
        // The old page goes off before the new one comes on, because both can be the same node:
        // DeviceUpgradeing and WaitDeviceReboot share mPageInstalling, and the other order would
        // leave it hidden.
        mLastPage?.Active = false;
        // A state without an arm falls through to mPageLastVersion, so a new state with a page of
        // its own needs an arm here.
        mLastPage = state switch
        {
            LoadCheckingCfg => mPageChecking,
            HaveNewCfgDown => mPageWaitDown,
            Downloading => mPageDowning,
            WaitInstall => mPageWaitInstall,
            UpLoadtoDevice => mPageTranslatting,
            DeviceUpgradeing or WaitDeviceReboot => mPageInstalling,
            _ => mPageLastVersion,
        };
        mLastPage.Active = true;
        if (state == LoadCheckingCfg) mCheckUISpriteAnim.PlayReverse();
    }

    void OnUpdatedLastVersionInfo(bool connected, string version, int size, string? from, string note)
    {
        // Just one of the two is on: the plain version line with a robot connected, the release
        // panel without one.
        mLastVersionRoot.Active = connected;
        mHadDownRoot.Node.Active = !connected;
        if (connected) mLastVersionText.Value = $"{GetTextByKey("firmware_upgrade_lastversion_desc")} {version}";
        else mHadDownRoot.Show(version, size, from, note);
    }

    void OnUpdateWaitDownInfo(string version, int size, string? from, string note) => mWaitDown.Show(version, size, from, note);

    void OnUpdateDownProgress(float fraction, string version, int size, string? from, string note)
    {
        // Progress that arrives after the state has moved on is dropped.
        if (m_currentState != Downloading) return;
        // The cast cuts off the decimals: 0.756 gives 75, and 100 appears only when the fraction
        // reaches 1.
        mDownProgress.Percent = (int)(fraction * 100);
        mDowning.Show(version, size, from, note);
    }

    void OnUpdateWaitInstallInfo(int battery, string version, int size, string? from, string note)
    {
        // The page is tested and not the state: after LoadCheckCfgFailed this page may still be
        // standing, and then the battery level must go on reaching its button.
        if (mLastPage != mPageWaitInstall) return;
        // A battery at 50 is enough; at 49 the button is disabled and the tip switches to its low
        // state.
        mWaitInstallBtn.Interactable = battery >= LeastBattery;
        WaitInstallTips.Set("low", battery < LeastBattery);
        mWaitInstall.Show(version, size, from, note);
    }

    void OnUpdateUploadProgress(int percent, string version, int size, string? from, string note)
    {
        if (m_currentState != UpLoadtoDevice) return;
        mTransProgress.Percent = percent;
        mTransfer.Show(version, size, from, note);
    }

    void OnUpgradeStatus(int status)
    {
        // The earlier result goes first, so mResult refers to the newest prompt and OnStateChange
        // can withdraw it.
        mResult?.Withdraw();
        // Only 1 counts as success. After a failure, agreeing has no action here and the view
        // stays, while refusing leaves through OnExit, as the success prompt does.
        mResult = status == 1
            ? Prompts.Tell("firmware_upgrade_suc_desc", "common_popup_title_tip", then: OnExit)
            : Prompts.Ask("firmware_upgrade_faild_desc", "firmware_upgrade_faild_title", agree: null,
                yes: "firmware_upgrade_faild_retry_btn", no: "firmware_upgrade_faild_return_btn", cancel: OnExit);
    }
}
