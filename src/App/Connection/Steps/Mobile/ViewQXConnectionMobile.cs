/*
 * Keeps the robot link, Wi-Fi name and Wi-Fi mode as properties, fed by bus events, and passes
 * each change on through a C# event of its own. OnStart subscribes first and then asks for the
 * present values; the answers arrive as the same events that report later changes, so one handler
 * serves both. The page closes when a robot newly links, or when pairing completes, whichever
 * comes first. The three toggles only open their page group through StepLayout.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>The layout in steps for phones and tablets. It learns all from the connection system, and closes when a robot links.</summary>
public sealed class ViewQXConnectionMobile : StepLayout
{
    const string DefaultCall = "default OnDeviceConnectChangeAction call";

    /// <summary>Starts true: a robot that is linked already doesn't close the page.</summary>
    bool oldIsConnect = true;

    /// <summary>
    /// The logging default stays in the invocation list when others subscribe, so this event and
    /// the next can be called without a null check. OnWifiModeChangeAction has no default and needs
    /// one.
    /// </summary>
    public event Action<bool> OnDeviceConnectChangeAction = static _ => Debuger.Log(DefaultCall);
    public event Action<string> OnWiFiSSIDChangeAction = static _ => Debuger.Log(DefaultCall);
    public event Action<QXWifiMode>? OnWifiModeChangeAction;

    public bool isConnect2RobotCar { get; private set; }
    public QXWifiMode mWiFiMode { get; private set; } = QXWifiMode.None;

    /// <summary>The network that this machine is on; empty for none.</summary>
    public string wifiSSID { get; private set; } = "";

    protected override void OnStart()
    {
        this.Bus(WiFiSSIDChange, OnWifiSSIDChangeMethod);
        this.Bus(CommonEventID.Event_RobotIsConnect, OnDeviceConnectChange);
        this.Bus(WiFiModeChange, OnWifiModeChange);
        // The handlers above must be subscribed before this, or the answers would be missed and
        // the properties would keep their initial values until the next change.
        foreach (var request in (QXConnectionEvent[])[GetWiFiSSID, GetIsConnect, GetWiFiMode]) EventMachine.SendEvent(request);
        var pairing = ZylConnectionController.Instance;
        pairing.OnPairCompleted += OnPairCompletedAction;
        // The pairing controller is a shared instance, so a handler left on it would go on
        // toasting and closing views after this page has ended.
        AtEnd(() => pairing.OnPairCompleted -= OnPairCompletedAction);
    }

    void OnAPToogleValueChange() => OpenMode("APPages", "setting_connectguide_mobile_btn");
    void OnStationToogleValueChange() => OpenMode("StationPages", "setting_connectguide_router_btn");
    void OnRCToogleValueChange() => OpenMode("RCPages", "setting_connectguide_rc_btn");

    /// <summary>Outlines one of the modes, counted from 1; 0 is none.</summary>
    void SetToogleHighLight(int mode)
    {
        // Mode 2 lights child 1 and darkens the others; 0 matches no child, so all masks go off.
        if (mode < 0 || mode > Toggles.Children.Count) Debuger.LogError($"error id:{mode}");
        else for (int i = 0; i < Toggles.Children.Count; i++) Toggles.Children[i]["Mask"].Active = i + 1 == mode;
    }

    void OnWifiSSIDChangeMethod(string? name)
    {
        wifiSSID = name ?? "";
        OnWiFiSSIDChangeAction(wifiSSID);
    }

    void OnWifiModeChange(QXWifiMode mode)
    {
        mWiFiMode = mode;
        OnWifiModeChangeAction?.Invoke(mode);
    }

    void OnDeviceConnectChange(bool connected)
    {
        isConnect2RobotCar = connected;
        OnDeviceConnectChangeAction(connected);
        // Only a change from false to true closes the page. A first answer of true finds
        // oldIsConnect true and leaves it open; false and then true closes it, unless IsWriting
        // holds. The old value must be replaced after this test.
        if (connected && !oldIsConnect && !IsWriting) ViewQXConnection.Close();
        oldIsConnect = connected;
    }

    void OnPairCompletedAction(string address)
    {
        Debuger.Log("ViewQXConnectionMobile----->:OnPairCompletedAction");
        Toast.Tell("common_connect_sucess_toast", ToastSheme.Sucess);
        ViewQXConnection.Close();
    }
}
