using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Connection.GamePadButtonType;
using static Wheelhouse.Connection.GamePadStatusType;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Connection;

/// <summary>Shows popups about the robot's gamepad and battery, one at a time, and passes that gamepad's buttons on.</summary>
public sealed class SystemGamePadStatus : ISystem
{
    const float StartSeconds = 4, PauseSeconds = 0.2f;
    const int BatteryEmpty = 0x03008201;

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);
    GamePadStatusType mCurrentStatus, mNextStatus;

    /// <summary>Every one of the gamepad's battery warnings gets its popup; of all other kinds only the newest waits.</summary>
    readonly Queue<GamePadStatusType> mLowBatteryStatusList = [];

    bool mIsOpenGamePadStatusView, mAppInit;
    bool mGamePadConnect, mGamePadMouseConnect, mGamePadKeyboardConnect;
    bool mDeviceLowBatteryTips, mDeviceLowestBatteryTips;

    public void start()
    {
        subscriptions.Robot(ZylVyrmekGamePadConnection, OnGamePadConnect);
        subscriptions.Robot(ZylVyrmekGamePadHasMouse, OnGamePadMouseConnect);
        subscriptions.Robot(ZylVyrmekGamePadHasKeyboard, OnGamePadKeyboardConnect);
        subscriptions.Robot(ZylVyrmekGamePadBatteryWarning, OnGamePadBatteryWarning);
        subscriptions.Robot(ZylVyrmekGamePadNoCalibrate, OnGamePadNoCalibrate);
        subscriptions.Robot(ZylVyrmekGamePadNotAtMiddle, OnGamePadNotAtMiddle);
        subscriptions.Robot(ZylVyrmekGamePadBatteryPercent, OnGamePadBatteryPercent);
        subscriptions.Robot(ZylVyrmekBatteryPowerPercent, OnDeviceLowBatteryWarning);
        subscriptions.Robot(ZylVyrmekSystemConnection, OnDeviceConnection);
        subscriptions.Robot(ZylVyrmekSystemExceptions, OnVyrmekSystemExceptions);
        subscriptions.Robot(ZylVyrmekGamePadMouseRightButton, OnGamePadMouseRightButton);
        subscriptions.Robot(ZylVyrmekGamePadMouseLeftButton, OnGamePadMouseLeftButton);
        subscriptions.Robot(ZylVyrmekGamePadC1, OnGamePadC1);
        subscriptions.Robot(ZylVyrmekGamePadC2, OnGamePadC2);
        subscriptions.Robot(ZylVyrmekGamePadFire, OnGamePadFire);
        subscriptions.Robot(ZylVyrmekGamePadFn, OnGamePadFn);
        subscriptions.Bus(Event_UIView_Open, OnOpenGamePadStatusView);
        subscriptions.Bus(GamePadEventID.Event_CloseAnimFinish, OnGamePadStatusViewFinish);
        ClockMachine.It.CreateClock(StartSeconds, OnStarted);
    }

    public void stop()
    {
        mLowBatteryStatusList.Clear();
        mNextStatus = None;
        subscriptions.Dispose();
    }

    void OnGamePadMouseRightButton(object?[] args) => SendGamePadEvent(GamePadMouseRightButton, args);
    void OnGamePadMouseLeftButton(object?[] args) => SendGamePadEvent(GamePadMouseLeftButton, args);
    void OnGamePadC1(object?[] args) => SendGamePadEvent(GamePadC1, args);
    void OnGamePadC2(object?[] args) => SendGamePadEvent(GamePadC2, args);
    void OnGamePadFire(object?[] args) => SendGamePadEvent(GamePadFire, args);
    void OnGamePadFn(object?[] args) => SendGamePadEvent(GamePadFn, args);

    static void SendGamePadEvent(GamePadButtonType buttonType, object?[] args)
    {
        Debuger.Log($"On{buttonType}");
        EventMachine.SendEvent(buttonType switch
        {
            GamePadMouseRightButton => Event_GamePadMouseRightButton,
            GamePadMouseLeftButton => Event_GamePadMouseLeftButton,
            GamePadC1 => Event_GamePadC1,
            GamePadC2 => Event_GamePadC2,
            GamePadFire => Event_GamePadFire,
            GamePadFn => Event_GamePadFn,
            _ => throw new ArgumentOutOfRangeException(nameof(buttonType)),
        }, args);
    }

    // These three get no popup, but the robot reports a key only while somebody listens to it
    void OnGamePadNoCalibrate() { }
    void OnGamePadNotAtMiddle() { }
    void OnGamePadBatteryPercent() { }

    void OnGamePadBatteryWarning() => OpenGamePadStatusView(GamePadLowBattery);

    void OnGamePadMouseConnect(bool now) => Follow(ref mGamePadMouseConnect, now, GamePadMouseConnected, GamePadMouseDisConnected);

    void OnGamePadKeyboardConnect(bool now) =>
        Follow(ref mGamePadKeyboardConnect, now, GamePadKeybordConnected, GamePadKeybordDisConnected);

    void OnDeviceLowBatteryWarning(int percent) => Once(ref mDeviceLowBatteryTips, BatteryMark.IsLow(percent), DevicesLowBattery);

    void OnVyrmekSystemExceptions(IEnumerable<int> codes) =>
        Once(ref mDeviceLowestBatteryTips, codes.Contains(BatteryEmpty), DevicesLowestBattery);

    void OnOpenGamePadStatusView(ModuleType view) => mIsOpenGamePadStatusView |= view == ModuleType.MT_GamePadStatus;

    void OnGamePadConnect(bool connected)
    {
        Debuger.Log($"OnGamePadConnect:{connected}");
        // It comes and goes while it takes new firmware
        if (!ZylFirmwareUpgradeController.Instance.mGamePadIsUpgrading)
            Follow(ref mGamePadConnect, connected, GamePadConnected, GamePadDisConnected);
    }

    void OnDeviceConnection(bool connected)
    {
        if (!connected) mDeviceLowBatteryTips = mDeviceLowestBatteryTips = false;
    }

    void Follow(ref bool attached, bool now, GamePadStatusType came, GamePadStatusType went)
    {
        if (attached == now) return;
        attached = now;
        OpenGamePadStatusView(now ? came : went);
    }

    void Once(ref bool told, bool due, GamePadStatusType status)
    {
        if (told || !due) return;
        told = true;
        OpenGamePadStatusView(status);
    }

    void OpenGamePadStatusView(GamePadStatusType status)
    {
        if (mAppInit && !mIsOpenGamePadStatusView)
        {
            mCurrentStatus = status;
            CommonEvents.OpenView(ModuleType.MT_GamePadStatus);
            EventMachine.SendEvent(GamePadEventID.Event_UIOpenStatusType, status);
        }
        else if (status == GamePadLowBattery) mLowBatteryStatusList.Enqueue(status);
        else mNextStatus = status;
    }

    void OnStarted()
    {
        mAppInit = true;
        if (mNextStatus != None) OpenNext();
    }

    void OnGamePadStatusViewFinish()
    {
        Debuger.Log("OnGamePadStatusViewFinish");
        ClockMachine.It.CreateClock(PauseSeconds, OnPauseOver);
    }

    void OnPauseOver()
    {
        mIsOpenGamePadStatusView = false;
        if (mNextStatus != None) OpenNext();
        else if (mLowBatteryStatusList.TryDequeue(out var warning)) OpenGamePadStatusView(warning);
    }

    /// <summary>One that would only repeat the last popup is dropped.</summary>
    void OpenNext()
    {
        (var status, mNextStatus) = (mNextStatus, None);
        if (status != mCurrentStatus) OpenGamePadStatusView(status);
    }
}
