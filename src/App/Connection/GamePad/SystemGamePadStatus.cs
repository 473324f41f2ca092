/*
 * Listens to the robot's keys and turns them into popups or application events. Button reports go
 * straight to the event bus with their arguments. Connection, battery and exception reports are
 * first compared with stored flags, so that only a change or a first warning asks for a popup.
 * OpenGamePadStatusView opens it at once if start-up is over and no other popup shows, and
 * otherwise stores the request. When the popup reports its end over the bus, a short pause follows
 * and OpenNext takes what is waiting. Requests made before start-up is over wait in the same way.
 */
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
    /// <summary>
    /// No popup opens in the first StartSeconds after start(); PauseSeconds is the gap between the
    /// end of one popup and the next.
    /// </summary>
    const float StartSeconds = 4, PauseSeconds = 0.2f;
    /// <summary>
    /// The exception code that leads to the DevicesLowestBattery popup.
    /// </summary>
    const int BatteryEmpty = 0x03008201;

    readonly Subscriptions mSubscriptions = new(ControllerFactory.Current);
    /// <summary>
    /// mCurrentStatus keeps the last opened status even after its popup has closed, because
    /// OpenNext compares against it. mNextStatus has room for one request, and None means that
    /// nothing waits.
    /// </summary>
    GamePadStatusType mCurrentStatus, mNextStatus;

    /// <summary>Every one of the gamepad's battery warnings gets its popup; of all other kinds only the newest waits.</summary>
    readonly Queue<GamePadStatusType> mLowBatteryStatusList = [];

    /// <summary>
    /// The first flag stays true through the pause after a popup too, so a report that arrives in
    /// that gap waits instead of cutting in.
    /// </summary>
    bool mIsOpenGamePadStatusView, mAppInit;
    /// <summary>
    /// The last known states start as false, so a first report of false shows nothing while a first
    /// report of true shows a popup.
    /// </summary>
    bool mGamePadConnect, mGamePadMouseConnect, mGamePadKeyboardConnect;
    bool mDeviceLowBatteryTips, mDeviceLowestBatteryTips;

    public void start()
    {
        mSubscriptions.Robot(ZylVyrmekGamePadConnection, OnGamePadConnect);
        mSubscriptions.Robot(ZylVyrmekGamePadHasMouse, OnGamePadMouseConnect);
        mSubscriptions.Robot(ZylVyrmekGamePadHasKeyboard, OnGamePadKeyboardConnect);
        mSubscriptions.Robot(ZylVyrmekGamePadBatteryWarning, OnGamePadBatteryWarning);
        mSubscriptions.Robot(ZylVyrmekGamePadNoCalibrate, OnGamePadNoCalibrate);
        mSubscriptions.Robot(ZylVyrmekGamePadNotAtMiddle, OnGamePadNotAtMiddle);
        mSubscriptions.Robot(ZylVyrmekGamePadBatteryPercent, OnGamePadBatteryPercent);
        mSubscriptions.Robot(ZylVyrmekBatteryPowerPercent, OnDeviceLowBatteryWarning);
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnDeviceConnection);
        mSubscriptions.Robot(ZylVyrmekSystemExceptions, OnVyrmekSystemExceptions);
        mSubscriptions.Robot(ZylVyrmekGamePadMouseRightButton, OnGamePadMouseRightButton);
        mSubscriptions.Robot(ZylVyrmekGamePadMouseLeftButton, OnGamePadMouseLeftButton);
        mSubscriptions.Robot(ZylVyrmekGamePadC1, OnGamePadC1);
        mSubscriptions.Robot(ZylVyrmekGamePadC2, OnGamePadC2);
        mSubscriptions.Robot(ZylVyrmekGamePadFire, OnGamePadFire);
        mSubscriptions.Robot(ZylVyrmekGamePadFn, OnGamePadFn);
        mSubscriptions.Bus(Event_UIView_Open, OnOpenGamePadStatusView);
        mSubscriptions.Bus(GamePadEventID.Event_CloseAnimFinish, OnGamePadStatusViewFinish);
        ClockMachine.It.CreateClock(StartSeconds, OnStarted);
    }

    /// <summary>
    /// A clock may still run out after this. With the queue empty and mNextStatus at None, its call
    /// of OpenNext then finds nothing to open.
    /// </summary>
    public void stop()
    {
        mLowBatteryStatusList.Clear();
        mNextStatus = None;
        mSubscriptions.Dispose();
    }

    void OnGamePadMouseRightButton(object?[] args) => SendGamePadEvent(GamePadMouseRightButton, args);
    void OnGamePadMouseLeftButton(object?[] args) => SendGamePadEvent(GamePadMouseLeftButton, args);
    void OnGamePadC1(object?[] args) => SendGamePadEvent(GamePadC1, args);
    void OnGamePadC2(object?[] args) => SendGamePadEvent(GamePadC2, args);
    void OnGamePadFire(object?[] args) => SendGamePadEvent(GamePadFire, args);
    void OnGamePadFn(object?[] args) => SendGamePadEvent(GamePadFn, args);

    /// <summary>
    /// Passes the robot's arguments on unchanged. A new button type needs its own arm here, or the
    /// call throws.
    /// </summary>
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

    /// <summary>
    /// At 19 percent the popup is asked for, at 20 it isn't. A level that rises and falls again
    /// under the same link doesn't repeat it.
    /// </summary>
    void OnDeviceLowBatteryWarning(int percent) => Once(ref mDeviceLowBatteryTips, BatteryMark.IsLow(percent), DevicesLowBattery);

    void OnVyrmekSystemExceptions(IEnumerable<int> codes) =>
        Once(ref mDeviceLowestBatteryTips, codes.Contains(BatteryEmpty), DevicesLowestBattery);

    /// <summary>
    /// The event comes for other views as well. Thanks to the "or", one of those can't reset the
    /// flag while the popup is still open.
    /// </summary>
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
        // Only the loss of the link resets the two flags, which allows each robot battery warning
        // once per connection.
        if (!connected) mDeviceLowBatteryTips = mDeviceLowestBatteryTips = false;
    }

    /// <summary>
    /// Works on the caller's own flag by reference, and asks for a popup only when the report
    /// differs from it. Repeated equal reports end at the first line.
    /// </summary>
    void Follow(ref bool attached, bool now, GamePadStatusType came, GamePadStatusType went)
    {
        if (attached == now) return;
        attached = now;
        OpenGamePadStatusView(now ? came : went);
    }

    /// <summary>
    /// Sets the caller's flag at the first report that is due, and ignores later ones until
    /// OnDeviceConnection resets it.
    /// </summary>
    void Once(ref bool told, bool due, GamePadStatusType status)
    {
        if (told || !due) return;
        told = true;
        OpenGamePadStatusView(status);
    }

    /// <summary>
    /// Either opens the popup or stores the request. A gamepad battery warning joins the queue;
    /// another status overwrites mNextStatus, so if the mouse and then the keyboard is plugged in
    /// while a popup shows, only the keyboard's waits.
    /// </summary>
    void OpenGamePadStatusView(GamePadStatusType status)
    {
        if (mAppInit && !mIsOpenGamePadStatusView)
        {
            mCurrentStatus = status;
            // The view must be opened before the status is sent, because it begins to listen for
            // that event in its OnCreate.
            CommonEvents.OpenView(ModuleType.MT_GamePadStatus);
            EventMachine.SendEvent(GamePadEventID.Event_UIOpenStatusType, status);
        }
        else if (status == GamePadLowBattery)
        {
            mLowBatteryStatusList.Enqueue(status);
        }
        else
        {
            mNextStatus = status;
        }
    }

    void OnStarted()
    {
        mAppInit = true;
        OpenNext();
    }

    /// <summary>
    /// The popup sends this event when it is destroyed. The open flag isn't cleared here but in
    /// OnPauseOver, which keeps the pause free of popups.
    /// </summary>
    void OnGamePadStatusViewFinish()
    {
        Debuger.Log("OnGamePadStatusViewFinish");
        ClockMachine.It.CreateClock(PauseSeconds, OnPauseOver);
    }

    void OnPauseOver()
    {
        mIsOpenGamePadStatusView = false;
        OpenNext();
    }

    /// <summary>
    /// Opens the next popup. What waits comes first, unless it would only repeat the last one; then the battery warnings.
    /// </summary>
    void OpenNext()
    {
        var status = mNextStatus;
        // Emptied before the call below, so that a request is used up even if it is dropped as a
        // repetition. Example: while "connected" shows, the gamepad goes and comes back;
        // "connected" waits, equals mCurrentStatus and is dropped, and a queued battery warning
        // gets its turn.
        mNextStatus = None;
        if (status != None && status != mCurrentStatus) OpenGamePadStatusView(status);
        else if (mLowBatteryStatusList.TryDequeue(out var warning)) OpenGamePadStatusView(warning);
    }
}
