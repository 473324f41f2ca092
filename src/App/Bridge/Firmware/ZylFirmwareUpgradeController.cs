/*
 * Sends firmware requests through the device bridge and turns the events that come back into
 * callbacks. A request carries a path or a number with tag 0, so replies are matched by subtype
 * alone. Reports enter at OnEventCallback on the library's thread, are decoded there, and continue
 * on the main thread, where the flags are checked and the callback is looked up. Callbacks should
 * therefore be added before a request is sent.
 */
using System.Buffers.Binary;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylFirmwareUpgradeSubTypes;

namespace Wheelhouse.Bridge;

/// <summary>Sends firmware to the robot and its gamepad. Each kind of report has one callback, which runs on the main thread.</summary>
public sealed partial class ZylFirmwareUpgradeController : ZylEventHandler
{
    /// <summary>The gamepad's status when it has given none in time.</summary>
    public const int GamePadTimedOut = -1;

    const string GamePadClock = "GamePadUpgradeTimeOut";
    const float GamePadSeconds = 60;

    /// <summary>The robot may repeat its end status; only the first of an installation counts.</summary>
    bool mHadReceiveUpgradeResult;

    public ZylFirmwareUpgradeController() => ZylDeviceBridge.Instance.RegisterEventHandler(this, ZylBridgeEventType.FirmwareUpgrade);

    public static ZylFirmwareUpgradeController Instance => ZylControllerManager.Instance.GetFirmwareController();

    /// <summary>
    /// Clearing this from outside silences the timeout, because the clock's action checks it first.
    /// </summary>
    public bool mGamePadIsUpgrading { get; set; }

    public void ResetReceiveUpgradeResult() => mHadReceiveUpgradeResult = false;

    public void SendStartFirmwarmUpgrade(string package)
    {
        ZylDeviceBridge.Instance.SendEvent(Event(ZylFirmwareUpgradeRequestUpgrade), package, 0);
        ResetReceiveUpgradeResult();
    }

    /// <summary>Has the robot write its log to a tar file; it reports how that went.</summary>
    public void RequestLog(string file) => ZylDeviceBridge.Instance.SendEvent(Event(ZylFirmwareUpgradeGetFirmwareLog), file, 0);

    /// <param name="agree">1 or 0.</param>
    public void DeviceRequestUpgradeAck(int agree)
    {
        Debuger.Log($"是否同意不一致升级:{agree}");
        ZylDeviceBridge.Instance.SendEvent(Event(ZylFirmwareUpgradeDeviceRequestUpgradeAck), (ulong)agree, 0);
        ResetReceiveUpgradeResult();
    }

    public void SendStartGamePadFirmwareUpgrade(string file)
    {
        mGamePadIsUpgrading = true;
        Debuger.Log($"SendStartGamePadFirmwareUpgrade:{file}");
        ZylDeviceBridge.Instance.SendEvent(Event(ZylFirmwareUpgradeRequestJoyStickUpgrade), file, 0);
        // Ends the wait if no status arrives; an earlier one clears the flag and destroys this
        // clock by the same name.
        ClockMachine.It.CreateClock(GamePadClock, GamePadSeconds, () =>
        {
            if (mGamePadIsUpgrading) OnGamePadStatus(GamePadTimedOut);
        });
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        var kind = (ZylFirmwareUpgradeSubTypes)e.SubType;
        if (kind == ZylFirmwareUpgradeFirmwareCfgString)
        {
            // StringFromPtr would cut at the first NUL; this trims only the end, so "A\0B\0"
            // becomes "A\0B". The copy is needed because the data is gone after the return.
            string description = System.Text.Encoding.UTF8.GetString(data).TrimEnd('\0');   // its header may hold NULs
            Debuger.Log($"收到cfg:{description}");
            ZylThreading.DispatchOnMainThread(() => mCfgCallback?.Invoke(description));
        }
        else if (kind == ZylFirmwareUpgradeDeviceRequestUpgrade)
        {
            ZylThreading.DispatchOnMainThread(() => mDeviceRequestUpgradeCallback?.Invoke());
        }
        else if (CarriesNumber(kind))
        {
            int value = BinaryPrimitives.ReadInt32LittleEndian(data);
            Debuger.Log($"{kind}:{value}");
            ZylThreading.DispatchOnMainThread(() => CallbackOf(kind)?.Invoke(value));
        }
    }

    /// <summary>
    /// True for the values 2 to 7, 11 and 13. The bridge also uses this to drop events under four
    /// bytes, which the 32-bit read relies on.
    /// </summary>
    internal static bool CarriesNumber(ZylFirmwareUpgradeSubTypes kind) =>
        kind is >= ZylFirmwareUpgradeTransferFirmwareStatus and <= ZylFirmwareUpgradeReboot
            or ZylFirmwareUpgradeJoyStickUpgradeEndStatus or ZylFirmwareUpgradeGetFirmwareLogResult;

    static ZylBridgeEvent Event(ZylFirmwareUpgradeSubTypes kind) => new(ZylBridgeEventType.FirmwareUpgrade, (uint)kind);

    /// <summary>
    /// Only kinds that pass CarriesNumber get here, so the default arm means the log result; a new
    /// number kind needs its own arm.
    /// </summary>
    Action<int>? CallbackOf(ZylFirmwareUpgradeSubTypes kind) => kind switch
    {
        ZylFirmwareUpgradeTransferFirmwareStatus => mTransformCallback,
        ZylFirmwareUpgradeUpgradeSatus => mUpgradeProgressCallback,
        ZylFirmwareUpgradeEndStatus => OnUpgradeStatus,
        ZylFirmwareUpgradeGetCfgEndStatus => mCfgStatusCallback,
        ZylFirmwareUpgradeTranserFirmwareEndStatus => mTransformStatusCallback,
        ZylFirmwareUpgradeReboot => mUpgradeRebootCallback,
        ZylFirmwareUpgradeJoyStickUpgradeEndStatus => OnGamePadStatus,
        _ => mZylFirmwareUpgradeGetFirmwareLogResultCallback,
    };

    void OnUpgradeStatus(int status)
    {
        if (mHadReceiveUpgradeResult) return;
        // Set before the call, so that a callback which starts another installation keeps its
        // reset.
        mHadReceiveUpgradeResult = true;
        mUpgradeStatusCallback?.Invoke(status);
    }

    void OnGamePadStatus(int status)
    {
        // State is cleared before the callback, which may then start a new upgrade without losing
        // its flag or clock.
        mGamePadIsUpgrading = false;
        ClockMachine.It.DestroyClock(GamePadClock);
        mGamePadUpgradeStatusCallback?.Invoke(status);
    }
}
