/*
 * Turns robot keys and the machine's network name into bus events, and keeps the last values so
 * that pages opened later can ask for them. Each Get event is answered by sending the matching
 * change event again, which reaches every subscriber and not just the asker; only the robot's own
 * Wi-Fi name and password go to a callback. A lost link also resets the Wi-Fi mode. Passwords are
 * read from and stored in the pairing controller. start subscribes before it reports the first
 * state, and stop undoes both kinds of subscription.
 */
using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Usage;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>Follows the link to the robot, as long as the program runs, and tells the rest of it.</summary>
public sealed class SystemQXConnection : ISystem
{
    /// <summary>
    /// Read once at construction, so this system stays with the controller that is current then.
    /// Current throws before the controllers are started, so they must come first.
    /// </summary>
    readonly IControl mControl = ControllerFactory.Current;
    readonly Subscriptions mSubscriptions;
    readonly ZylConnectionController mPairing = ZylConnectionController.Instance;
    readonly ZylNetworkManager mNetwork = ZylNetworkManager.DefaultManager;
    QXWifiMode WiFiMode = QXWifiMode.None;
    string? WiFiSSID = "";
    int SignalQuality, BatteryPowerPercent;
    bool IsConnect, mHadRobot, isInLowePowerMode;

    /// <summary>
    /// A field initializer can't use another instance field, so the subscriptions are made here.
    /// </summary>
    public SystemQXConnection() => mSubscriptions = new(mControl);

    public void start()
    {
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        // Kept apart from the handler above, which start also calls itself: that first call then
        // brings no toast.
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnectionToast);
        mSubscriptions.Robot(ZylAirLinkSignalQuality, OnAirLinkSignalQuality);
        mSubscriptions.Robot(ZylWiFiLinkMode, OnWiFiLinkMode);
        mSubscriptions.Robot(ZylVyrmekBatteryPowerPercent, OnVyrmekBatteryPowerPercent);
        mSubscriptions.Robot(ZylWiFiLinkInterference, OnWiFiLinkInterference);
        mSubscriptions.Robot(ZylVyrmekSystemIsLowPowerConsumption, OnIsLowPowerConsumption);

        mNetwork.OnSSIDChanged += OnWifiSSIDChange;
        // The event tells only of changes, so the present name is fetched once by hand.
        OnWifiSSIDChange(mNetwork.SSID);

        mSubscriptions.Bus(GetIsConnect, OnGetIsConnect);
        mSubscriptions.Bus(GetSignalQuality, OnGetSignalQuality);
        mSubscriptions.Bus(GetBatteryPowerPercent, OnGetBatteryPowerPercent);
        mSubscriptions.Bus(GetWiFiMode, OnGetWiFiMode);
        mSubscriptions.Bus(GetWiFiSSID, OnGetWiFiSSID);
        mSubscriptions.Bus(GetZylWifiLinkSSID, OnGetZylWifiLinkSSID);
        mSubscriptions.Bus(GetZylWifiLinkPassword, OnGetZylWifiLinkPassword);
        mSubscriptions.Bus(GetWifiPassword, OnGetWifiPassword);
        mSubscriptions.Bus(GetConnectionGUID, OnGetConnectionGUID);
        mSubscriptions.Bus(SaveWiFiPassword, OnSaveWiFiPassword);
        mSubscriptions.Bus(OpenSettingView, OnOpenSettingView);
        mSubscriptions.Bus(CommonEventID.Event_GetRobotIsConnect, OnGetIsConnect);

        // Reports the present link even if no key report arrives. With no robot, IsConnect is
        // false on both sides, so no sound plays, but the mode is still reported as None.
        OnVyrmekSystemConnection(mControl.IsConnect);
    }

    public void stop()
    {
        mSubscriptions.Dispose();
        mNetwork.OnSSIDChanged -= OnWifiSSIDChange;
    }

    void OnVyrmekSystemConnectionToast(bool connected)
    {
        if (connected) Toast.Tell("common_connect_sucess_toast", ToastSheme.Sucess);
    }

    void OnAirLinkSignalQuality(int quality)
    {
        SignalQuality = quality;
        Report(SignalQualityChange, quality);
    }

    void OnVyrmekBatteryPowerPercent(int percent)
    {
        // Only the log is limited to changes; the report goes out each time.
        if (percent != BatteryPowerPercent) Debuger.Log($"QXConnection: OnVyrmekBatteryPowerPercent:{percent}");
        BatteryPowerPercent = percent;
        Report(BatteryPowerPercentChange, percent);
    }

    /// <summary>
    /// Handles a link or its loss. The comparisons need the old IsConnect and mHadRobot, and the
    /// analytics event needs the old WiFiMode, so all three are replaced only afterwards.
    /// </summary>
    void OnVyrmekSystemConnection(bool connected)
    {
        Debuger.Log($"QXConnection: OnVyrmekSystemConnection:{connected}");
        if (connected) AnalyticTool.SetRobotConnectedFlag();
        else if (IsConnect) EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", false, $"{WiFiMode}");
        if (connected != IsConnect)
        {
            // The first link plays "ready", a loss "link_lost", and each later link "link_back",
            // since mHadRobot stays true once set. Repeated reports of the same state play
            // nothing.
            string sound = !connected ? "link_lost"
                : mHadRobot ? "link_back"
                : "ready";
            Application.Current.Scene.PlaySound(sound);
        }
        IsConnect = connected;
        mHadRobot |= connected;
        OnGetIsConnect();
        if (connected) return;
        // Without a link there is no mode; clearing it also makes the next link count as a new
        // mode in OnWiFiLinkMode, even if it is the same one.
        WiFiMode = QXWifiMode.None;
        Report(WiFiModeChange, WiFiMode);
    }

    void OnWiFiLinkMode(LinkMode linkMode)
    {
        // The cast keeps the number, so both enums must give the same modes the same values.
        var now = (QXWifiMode)linkMode;
        Debuger.Log($"QXConnection: OnWiFiLinkMode:{now}");
        // Analytics hears of a mode once, when it differs from the stored one; the true starts
        // what the false on link loss ends. WiFiMode must therefore be replaced after this test.
        if (now != QXWifiMode.None && now != WiFiMode)
        {
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode", $"{now}");
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", true, $"{now}");
        }
        WiFiMode = now;
        Report(WiFiModeChange, now);
    }

    void OnIsLowPowerConsumption(bool rests)
    {
        // Toasts only on entering low power; repeated reports stay quiet until the robot has left
        // it.
        if (rests && !isInLowePowerMode) Toast.Tell("setting_system_autosleep_toast", ToastSheme.Sucess);
        isInLowePowerMode = rests;
    }

    void OnWiFiLinkInterference(long level)
    {
        // Level 5 depends on the mode: Station and AP have their own text, and with None it falls
        // through to null like an unknown level. The text goes to the log only.
        string? warning = level switch
        {
            1 => "当前无线环境干扰大，请谨慎操作",
            2 => "图传链路遭遇干扰",
            3 => "遥控链路遭遇干扰",
            4 => "信号弱，请避免遮挡，调整天线或适当返回设备",
            5 when WiFiMode == QXWifiMode.Station => "信号饱和，建议与路由器保持适当距离",
            5 when WiFiMode == QXWifiMode.AP => "信号饱和，建议与移动设备保持适当距离",
            _ => null,
        };
        if (warning is not null) Debuger.LogWarning(warning);
    }

    void OnWifiSSIDChange(string? ssid)
    {
        Debuger.Log($"QXConnection: OnWifiSSIDChange:{ssid}");
        // Null is kept and passed on as it is, so receivers must handle it.
        WiFiSSID = ssid;
        Report(WiFiSSIDChange, ssid);
    }

    /// <summary>
    /// Sent directly because Report takes only events of QXConnectionEvent, and this one belongs to
    /// CommonEventID. It answers two requests and also reports each change.
    /// </summary>
    void OnGetIsConnect() => EventMachine.SendEvent(CommonEventID.Event_RobotIsConnect, IsConnect);
    void OnGetSignalQuality() => Report(SignalQualityChange, SignalQuality);
    void OnGetBatteryPowerPercent() => Report(BatteryPowerPercentChange, BatteryPowerPercent);
    void OnGetWiFiMode() => Report(WiFiModeChange, WiFiMode);
    void OnGetWiFiSSID() => Report(WiFiSSIDChange, WiFiSSID);
    void OnGetZylWifiLinkSSID(Action<string> answer) => Ask(ZylWiFiLinkSSID, answer);
    void OnGetZylWifiLinkPassword(Action<string> answer) => Ask(ZylWiFiLinkPassword, answer);
    /// <summary>
    /// The answer doesn't say which network it is for; the asker has to remember that.
    /// </summary>
    void OnGetWifiPassword(string? network) => Report(WifiPassword, mPairing.GetWiFiPassword(network));
    /// <summary>
    /// The invariant culture keeps the number's text the same whatever the user's language.
    /// </summary>
    void OnGetConnectionGUID() => Report(ConnectionGUID, mPairing.AppID.ToString(CultureInfo.InvariantCulture));
    void OnSaveWiFiPassword(string? password) => mPairing.SetWiFiPassword(password);

    void OnOpenSettingView()
    {
        Debuger.Log("go to phone seeting page! OnOpenSettingView event");
        WiFiSettings.Machine.OpenSettingsView();
    }

    /// <summary>Has the robot answer a page's question; without an answer nobody is called.</summary>
    static void Ask(ZylKeys key, Action<string> answer) => ZylCommandController.Instance.GetValueForKey(key, result =>
    {
        if (result.Succeeded) answer(result.Value.StringValue);
    });

    static void Report(QXConnectionEvent report, object? value) => EventMachine.SendEvent(report, value);
}
