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

    static readonly (ZylKeys Key, GamePadButtonType Button)[] buttons =
    [
        (ZylVyrmekGamePadMouseRightButton, GamePadMouseRightButton), (ZylVyrmekGamePadMouseLeftButton, GamePadMouseLeftButton),
        (ZylVyrmekGamePadC1, GamePadC1), (ZylVyrmekGamePadC2, GamePadC2),
        (ZylVyrmekGamePadFire, GamePadFire), (ZylVyrmekGamePadFn, GamePadFn),
    ];

    /// <summary>They get no popup. The robot reports a key only while somebody listens to it.</summary>
    static readonly ZylKeys[] quietKeys = [ZylVyrmekGamePadNoCalibrate, ZylVyrmekGamePadNotAtMiddle, ZylVyrmekGamePadBatteryPercent];

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);
    GamePadStatusType current, next;

    /// <summary>Every one of the gamepad's battery warnings gets its popup; of all other kinds only the newest waits.</summary>
    int waitingWarnings;
    bool isOpen, hasStarted, hasGamePad, hasMouse, hasKeyboard, toldLow, toldLowest;

    public void start()
    {
        subscriptions.Robot(ZylVyrmekGamePadConnection, OnGamePadConnect);
        subscriptions.Robot(ZylVyrmekGamePadHasMouse,
            (bool now) => Follow(ref hasMouse, now, GamePadMouseConnected, GamePadMouseDisConnected));
        subscriptions.Robot(ZylVyrmekGamePadHasKeyboard,
            (bool now) => Follow(ref hasKeyboard, now, GamePadKeybordConnected, GamePadKeybordDisConnected));
        subscriptions.Robot(ZylVyrmekGamePadBatteryWarning, () => OpenGamePadStatusView(GamePadLowBattery));
        foreach (var key in quietKeys) subscriptions.Robot(key, static _ => { });
        subscriptions.Robot(ZylVyrmekBatteryPowerPercent,
            (int percent) => Once(ref toldLow, BatteryMark.IsLow(percent), DevicesLowBattery));
        subscriptions.Robot(ZylVyrmekSystemConnection, OnDeviceConnection);
        subscriptions.Robot(ZylVyrmekSystemExceptions,
            (IEnumerable<int> codes) => Once(ref toldLowest, codes.Contains(BatteryEmpty), DevicesLowestBattery));
        foreach (var (key, button) in buttons) subscriptions.Robot(key, args => SendGamePadEvent(button, args));
        subscriptions.Bus(Event_UIView_Open, (ModuleType view) => { isOpen |= view == ModuleType.MT_GamePadStatus; });
        subscriptions.Bus(GamePadEventID.Event_CloseAnimFinish, OnGamePadStatusViewFinish);
        ClockMachine.It.CreateClock(StartSeconds, OnStarted);
    }

    public void stop()
    {
        (waitingWarnings, next) = (0, None);
        subscriptions.Dispose();
    }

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

    void OnGamePadConnect(bool connected)
    {
        Debuger.Log($"OnGamePadConnect:{connected}");
        // It comes and goes while it takes new firmware
        if (!ZylFirmwareUpgradeController.Instance.mGamePadIsUpgrading)
            Follow(ref hasGamePad, connected, GamePadConnected, GamePadDisConnected);
    }

    void OnDeviceConnection(bool connected)
    {
        if (!connected) toldLow = toldLowest = false;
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
        if (hasStarted && !isOpen)
        {
            current = status;
            CommonEvents.OpenView(ModuleType.MT_GamePadStatus);
            EventMachine.SendEvent(GamePadEventID.Event_UIOpenStatusType, status);
        }
        else if (status == GamePadLowBattery) waitingWarnings++;
        else next = status;
    }

    void OnStarted()
    {
        hasStarted = true;
        if (next != None) OpenNext();
    }

    void OnGamePadStatusViewFinish()
    {
        Debuger.Log("OnGamePadStatusViewFinish");
        ClockMachine.It.CreateClock(PauseSeconds, OnPauseOver);
    }

    void OnPauseOver()
    {
        isOpen = false;
        if (next != None) OpenNext();
        else if (waitingWarnings > 0)
        {
            waitingWarnings--;
            OpenGamePadStatusView(GamePadLowBattery);
        }
    }

    /// <summary>One that would only repeat the last popup is dropped.</summary>
    void OpenNext()
    {
        (var status, next) = (next, None);
        if (status != current) OpenGamePadStatusView(status);
    }
}
