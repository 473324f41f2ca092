using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>What the robot reports of its firmware and of an upgrade.</summary>
public partial class SystemFirmwareUpgrade
{
    /// <summary>Brings up the page for an upgrade that the robot runs by itself, a moment after its report.</summary>
    const string PageClock = "FirmwareUpgradeReported";
    const float PageDelay = 1.1f;

    /// <summary>The robot's codes for two parts of the chassis that answer to one address.</summary>
    static readonly int[] NotWantToShow = [0x100800A, 0x100800B, 0x100800C, 0x100800D];

    /// <summary>An end status that came while the page was closed.</summary>
    int mUpgradeStatus;
    bool mNeedSowUpgradeStatus;
    bool mIsConnected;

    internal FirmwareRelease mDeviceFirmwareRelease { get; private set; } = FirmwareRelease.None;
    internal int mBatteryPowerPercent { get; private set; }
    internal int mUpdataUploadProgress { get; set; }
    internal int mUpdateUpgradeProgress { get; private set; }
    internal bool mDeviceIsEncrypted { get; private set; }

    /// <summary>Whether the upgrade was begun by the robot itself, which may have left it with any version.</summary>
    internal bool IsRobotsOwnUpgrade { get; set; }

    bool IsUpgrading => State is DeviceUpgradeing or WaitDeviceReboot;

    internal bool GetChassisAddressConflict() => mController.GetWorkingDeviceMessageList().Any(NotWantToShow.Contains);

    internal bool GetMotorDeviceAllOnline() => SystemMotorAddress.HasAllMotors(mController.GetWorkingDeviceIDList());

    void ListenToChannel()
    {
        mFirmwareUpgradeController.AddFirmwareUpgradeCfgCallback(OnReceiveDeviceCfg);
        mFirmwareUpgradeController.AddFirmwareUpgradeCfgStatusCallback(OnReceiveDeviceCfgStatus);
        mFirmwareUpgradeController.AddFirmwareUpgradeTransforCallback(OnReceiveUploadProgress);
        mFirmwareUpgradeController.AddFirmwareUpgradeTransforStatusCallback(OnReceiveUploadStatus);
        mFirmwareUpgradeController.AddFirmwareUpgradeProgressCallback(OnReceiveUpgradeProgress);
        mFirmwareUpgradeController.AddFirmwareUpgradeStatusCallback(OnReceiveUpgradeStatus);
        mFirmwareUpgradeController.AddFirmwareUpgradeRebootCallback(OnDeviceReboot);
        mFirmwareUpgradeController.AddGamePadFirmwareUpgradeStatusCallback(mGamePad.OnGamePadUpgradeStatus);
    }

    void LeaveChannel()
    {
        mFirmwareUpgradeController.RemoveFirmwareUpgradeCfgCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeCfgStatusCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeTransforCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeTransforStatusCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeProgressCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeStatusCallback();
        mFirmwareUpgradeController.RemoveFirmwareUpgradeRebootCallback();
        mFirmwareUpgradeController.RemoveGamePadFirmwareUpgradeStatusCallback();
    }

    void OnDeviceConnectChange(bool connected)
    {
        if (connected == mIsConnected) return;   // it is repeated whenever somebody else begins to listen
        mIsConnected = connected;
        if (connected)
        {
            mController.PullValue(ZylKeys.ZylVyrmekSystemIsEncryptedFirmware, OnCallbackDeviceEncryted);
        }
        else
        {
            mDeviceFirmwareRelease = mDeviceFirmwareRelease.Reset();
            mBatteryPowerPercent = 0;
            mFirmwareUpgradeController.ResetReceiveUpgradeResult();
            OnGetDeviceCfg();
            mRequest.Withdraw();
        }
        EventMachine.SendEvent(Event_DeviceConectChange, connected);
    }

    void OnCallbackDeviceEncryted(ZylResult result)
    {
        mDeviceIsEncrypted = result.Value!.BoolValue;
        Debuger.Log($"OnCallbackDeviceEncryted:{mDeviceIsEncrypted}");
    }

    void OnVyrmekBatteryPowerPercent(int percent)
    {
        Debuger.Log($"SystemFirmwareUpgrade: OnVyrmekBatteryPowerPercent:{percent}");
        mBatteryPowerPercent = percent;
        EventMachine.SendEvent(Event_DeviceBatteryChange, percent);
    }

    void OnGetDeviceCfg() => AnnounceDevice(mDeviceFirmwareRelease.isValid);

    void AnnounceDevice(bool known)
    {
        if (known) EventMachine.SendEvent(Event_GetDeviceCfgFinish, CheckingState.CheckSuccece, mDeviceFirmwareRelease.version);
        else EventMachine.SendEvent(Event_GetDeviceCfgFinish, CheckingState.CheckFailed);
    }

    void OnReceiveUploadProgress(int percent) => mUpdataUploadProgress = percent;

    static void OnReceiveUploadStatus(int status) => EventMachine.SendEvent(Event_UploadStatus, status);

    static void OnDeviceReboot(int status) => EventMachine.SendEvent(Event_DeviceReboot, status);

    void OnReceiveDeviceCfg(string text) => OnDeviceCfg(FirmwareUtils.ParserCFGByContent(text, Cache.Folder));

    void OnReceiveDeviceCfgStatus(int status)
    {
        if (status != 0) OnDeviceCfg(null);
    }

    /// <param name="release">Null when the robot has answered, but not readably.</param>
    void OnDeviceCfg(FirmwareRelease? release)
    {
        mDeviceFirmwareRelease = (release ?? mDeviceFirmwareRelease.Reset()) with { isValid = true };
        AnnounceDevice(release is not null);
        if (release is not null)
        {
            EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict, "qx_app_firmware_version",
                new Dictionary<string, string> { ["version"] = release.version });
        }
        EventMachine.SendEvent(CommonEventID.Event_RobotDeviceCfg, mDeviceFirmwareRelease.version);
    }

    void OnReceiveUpgradeProgress(int percent)
    {
        mUpdateUpgradeProgress = percent;
        if (mIsLogin && !IsUpgrading) ClockMachine.It.CreateClock(PageClock, PageDelay, FollowUpgrade);
    }

    void FollowUpgrade()
    {
        if (!IsUpgrading)
        {
            IsRobotsOwnUpgrade = true;
            ChangeState(DeviceUpgradeing);
        }
        OpenPage();
    }

    void OnReceiveUpgradeStatus(int status)
    {
        ClockMachine.It.DestroyClock(PageClock);
        if (!TrySendStatus(status)) ClockMachine.It.CreateClock(PageClock, PageDelay, () => OpenPageFor(status));
    }

    void OpenPageFor(int status)
    {
        if (TrySendStatus(status)) return;
        mNeedSowUpgradeStatus = true;
        mUpgradeStatus = status;
        OpenPage();
    }

    /// <summary>Sends the page an end status; false where the page has to be opened first.</summary>
    static bool TrySendStatus(int status)
    {
        if (NeedsPage) return false;
        EventMachine.SendEvent(Event_UpgradeStatus, status);
        return true;
    }

    /// <summary>
    /// Whether the firmware page has yet to be opened. Its exit leads to the menu, so it opens for nobody who is signed out.
    /// </summary>
    static bool NeedsPage => !mIsOpenFirmwareView && AccountManager.Instance.isLogin;

    static void OpenPage()
    {
        if (!NeedsPage) return;
        CommonEvents.OpenFirmwarePage();
        GlobeValue.IsInUpgrading = true;
    }

    void OnLogicFirmwareUpgrade()
    {
        if (!mNeedSowUpgradeStatus) return;
        mNeedSowUpgradeStatus = false;
        EventMachine.SendEvent(Event_UpgradeStatus, mUpgradeStatus);
    }
}
