using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>What the robot reports of its firmware and of an upgrade.</summary>
public sealed partial class SystemFirmwareUpgrade
{
    /// <summary>Brings up the page for an upgrade that the robot runs by itself, a moment after its report.</summary>
    const string PageClock = "FirmwareUpgradeReported";
    const float PageDelay = 1.1f;

    /// <summary>An end status that came while the page was closed.</summary>
    int? heldStatus;
    bool isConnected;

    internal FirmwareRelease DeviceRelease { get; private set; } = FirmwareRelease.None;
    internal int BatteryPowerPercent { get; private set; }
    internal int UploadProgress { get; set; }
    internal int UpgradeProgress { get; private set; }

    bool IsUpgrading => State is DeviceUpgradeing or WaitDeviceReboot;

    /// <summary>Whether two parts of the chassis answer to one address.</summary>
    internal bool GetChassisAddressConflict() =>
        Controller.GetWorkingDeviceMessageList().Any(static code => code is >= 0x100800A and <= 0x100800D);

    internal bool GetMotorDeviceAllOnline() => SystemMotorAddress.HasAllMotors(Controller.GetWorkingDeviceIDList());

    void ListenToChannel()
    {
        Channel.CfgCallback = text => OnDeviceCfg(FirmwareUtils.ParserCFGByContent(text, Cache.Folder));
        Channel.CfgStatusCallback = OnReceiveDeviceCfgStatus;
        Channel.TransformCallback = percent => UploadProgress = percent;
        Channel.TransformStatusCallback = static status => EventMachine.SendEvent(Event_UploadStatus, status);
        Channel.UpgradeProgressCallback = OnReceiveUpgradeProgress;
        Channel.UpgradeStatusCallback = OnReceiveUpgradeStatus;
        Channel.UpgradeRebootCallback = static status => EventMachine.SendEvent(Event_DeviceReboot, status);
        Channel.GamePadUpgradeStatusCallback = gamePad.OnGamePadUpgradeStatus;
    }

    void LeaveChannel()
    {
        Channel.CfgCallback = null;
        Channel.CfgStatusCallback = Channel.TransformCallback = Channel.TransformStatusCallback = Channel.UpgradeProgressCallback = null;
        Channel.UpgradeStatusCallback = Channel.UpgradeRebootCallback = Channel.GamePadUpgradeStatusCallback = null;
    }

    void OnDeviceConnectChange(bool connected)
    {
        if (connected == isConnected) return;   // it is repeated whenever somebody else begins to listen
        isConnected = connected;
        if (connected)
        {
            Controller.PullValue(ZylKeys.ZylVyrmekSystemIsEncryptedFirmware,
                static (ZylResult result) => Debuger.Log($"OnCallbackDeviceEncryted:{result.Value!.BoolValue}"));
        }
        else
        {
            (DeviceRelease, BatteryPowerPercent) = (FirmwareRelease.None, 0);
            Channel.ResetReceiveUpgradeResult();
            OnGetDeviceCfg();
            request.Withdraw();
        }
        EventMachine.SendEvent(Event_DeviceConectChange, connected);
    }

    void OnVyrmekBatteryPowerPercent(int percent)
    {
        Debuger.Log($"SystemFirmwareUpgrade: OnVyrmekBatteryPowerPercent:{percent}");
        BatteryPowerPercent = percent;
        EventMachine.SendEvent(Event_DeviceBatteryChange, percent);
    }

    void OnGetDeviceCfg() => AnnounceDevice(DeviceRelease.isValid);

    void AnnounceDevice(bool known)
    {
        if (known) EventMachine.SendEvent(Event_GetDeviceCfgFinish, CheckingState.CheckSuccece, DeviceRelease.version);
        else EventMachine.SendEvent(Event_GetDeviceCfgFinish, CheckingState.CheckFailed);
    }

    void OnReceiveDeviceCfgStatus(int status)
    {
        if (status != 0) OnDeviceCfg(null);
    }

    /// <param name="release">Null when the robot has answered, but not readably.</param>
    void OnDeviceCfg(FirmwareRelease? release)
    {
        DeviceRelease = (release ?? FirmwareRelease.None) with { isValid = true };
        AnnounceDevice(release is not null);
        if (release is not null)
        {
            EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict, "qx_app_firmware_version",
                new Dictionary<string, string> { ["version"] = release.version });
        }
        EventMachine.SendEvent(CommonEventID.Event_RobotDeviceCfg, DeviceRelease.version);
    }

    void OnReceiveUpgradeProgress(int percent)
    {
        UpgradeProgress = percent;
        if (HasBegun && !IsUpgrading) ClockMachine.It.CreateClock(PageClock, PageDelay, FollowUpgrade);
    }

    void FollowUpgrade()
    {
        if (!IsUpgrading) ChangeState(DeviceUpgradeing);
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
        heldStatus = status;
        OpenPage();
    }

    /// <summary>False where the page has to be opened first.</summary>
    static bool TrySendStatus(int status)
    {
        if (NeedsPage) return false;
        EventMachine.SendEvent(Event_UpgradeStatus, status);
        return true;
    }

    /// <summary>Its exit leads to the menu, so it opens for nobody who is signed out.</summary>
    static bool NeedsPage => !IsPageOpen && AccountManager.Instance.isLogin;

    static void OpenPage()
    {
        if (!NeedsPage) return;
        EventMachine.SendEvent(CommonEventID.Event_Logic_FirmwareUpgrade, true);
        GlobeValue.IsInUpgrading = true;
    }

    void OnLogicFirmwareUpgrade()
    {
        if (heldStatus is not { } status) return;
        heldStatus = null;
        EventMachine.SendEvent(Event_UpgradeStatus, status);
    }
}
