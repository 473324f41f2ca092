using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>Follows the link to the robot, as long as the program runs, and tells the rest of it.</summary>
public sealed class SystemQXConnection : ISystem
{
    readonly IControl mControl = ControllerFactory.Current;
    readonly Subscriptions subscriptions;
    readonly ZylConnectionController pairing = ZylConnectionController.Instance;
    readonly ZylNetworkManager network = ZylNetworkManager.DefaultManager;
    QXWifiMode WiFiMode = QXWifiMode.None;
    string? WiFiSSID = "";
    int SignalQuality, BatteryPowerPercent;
    bool IsConnect, hadRobot, isInLowePowerMode;

    public SystemQXConnection() => subscriptions = new(mControl);

    public void start()
    {
        subscriptions.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        subscriptions.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnectionToast);
        subscriptions.Robot(ZylAirLinkSignalQuality, OnAirLinkSignalQuality);
        subscriptions.Robot(ZylWiFiLinkMode, OnWiFiLinkMode);
        subscriptions.Robot(ZylVyrmekBatteryPowerPercent, OnVyrmekBatteryPowerPercent);
        subscriptions.Robot(ZylWiFiLinkInterference, OnWiFiLinkInterference);
        subscriptions.Robot(ZylVyrmekSystemIsLowPowerConsumption, OnIsLowPowerConsumption);

        network.OnSSIDChanged += OnWifiSSIDChange;
        OnWifiSSIDChange(network.SSID);

        subscriptions.Bus(GetIsConnect, OnGetIsConnect);
        subscriptions.Bus(GetSignalQuality, OnGetSignalQuality);
        subscriptions.Bus(GetBatteryPowerPercent, OnGetBatteryPowerPercent);
        subscriptions.Bus(GetWiFiMode, OnGetWiFiMode);
        subscriptions.Bus(GetWiFiSSID, OnGetWiFiSSID);
        subscriptions.Bus(GetZylWifiLinkSSID, OnGetZylWifiLinkSSID);
        subscriptions.Bus(GetZylWifiLinkPassword, OnGetZylWifiLinkPassword);
        subscriptions.Bus(GetWifiPassword, OnGetWifiPassword);
        subscriptions.Bus(GetConnectionGUID, OnGetConnectionGUID);
        subscriptions.Bus(SaveWiFiPassword, OnSaveWiFiPassword);
        subscriptions.Bus(OpenSettingView, OnOpenSettingView);
        subscriptions.Bus(CommonEventID.Event_GetRobotIsConnect, OnGetIsConnect);

        OnVyrmekSystemConnection(mControl.IsConnect);
    }

    public void stop()
    {
        subscriptions.Dispose();
        network.OnSSIDChanged -= OnWifiSSIDChange;
    }

    void OnVyrmekSystemConnectionToast(bool connected)
    {
        if (connected) Toast.Tell("common_connect_sucess_toast", ToastSheme.Sucess);
    }

    void OnAirLinkSignalQuality(int quality) => Report(SignalQualityChange, SignalQuality = quality);

    void OnVyrmekBatteryPowerPercent(int percent)
    {
        if (percent != BatteryPowerPercent) Debuger.Log($"QXConnection: OnVyrmekBatteryPowerPercent:{percent}");
        Report(BatteryPowerPercentChange, BatteryPowerPercent = percent);
    }

    void OnVyrmekSystemConnection(bool connected)
    {
        Debuger.Log($"QXConnection: OnVyrmekSystemConnection:{connected}");
        if (connected) AnalyticTool.SetRobotConnectedFlag();
        else if (IsConnect) EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", false, $"{WiFiMode}");
        if (connected != IsConnect) Application.Current.Scene.PlaySound(!connected ? "link_lost" : hadRobot ? "link_back" : "ready");
        IsConnect = connected;
        hadRobot |= connected;
        OnGetIsConnect();
        if (!connected) Report(WiFiModeChange, WiFiMode = QXWifiMode.None);
    }

    void OnWiFiLinkMode(LinkMode linkMode)
    {
        var now = (QXWifiMode)linkMode;
        Debuger.Log($"QXConnection: OnWiFiLinkMode:{now}");
        if (now != QXWifiMode.None && now != WiFiMode)
        {
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode", $"{now}");
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", true, $"{now}");
        }
        Report(WiFiModeChange, WiFiMode = now);
    }

    void OnIsLowPowerConsumption(bool rests)
    {
        if (rests && !isInLowePowerMode) Toast.Tell("setting_system_autosleep_toast", ToastSheme.Sucess);
        isInLowePowerMode = rests;
    }

    void OnWiFiLinkInterference(long level)
    {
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
        Report(WiFiSSIDChange, WiFiSSID = ssid);
    }

    void OnGetIsConnect() => EventMachine.SendEvent(CommonEventID.Event_RobotIsConnect, IsConnect);
    void OnGetSignalQuality() => Report(SignalQualityChange, SignalQuality);
    void OnGetBatteryPowerPercent() => Report(BatteryPowerPercentChange, BatteryPowerPercent);
    void OnGetWiFiMode() => Report(WiFiModeChange, WiFiMode);
    void OnGetWiFiSSID() => Report(WiFiSSIDChange, WiFiSSID);
    void OnGetZylWifiLinkSSID(object?[] args) => Ask(ZylWiFiLinkSSID, args);
    void OnGetZylWifiLinkPassword(object?[] args) => Ask(ZylWiFiLinkPassword, args);
    void OnGetWifiPassword(object?[] args) => Report(WifiPassword, pairing.GetWiFiPassword(args.FirstOrDefault() as string));
    void OnGetConnectionGUID() => Report(ConnectionGUID, pairing.AppID.ToString(CultureInfo.InvariantCulture));
    void OnSaveWiFiPassword(object?[] args) => pairing.SetWiFiPassword(args.FirstOrDefault() as string);

    void OnOpenSettingView()
    {
        Debuger.Log("go to phone seeting page! OnOpenSettingView event");
        WiFiSettings.Machine.OpenSettingsView();
    }

    /// <summary>Has the robot answer a page's question; without an answer nobody is called.</summary>
    static void Ask(ZylKeys key, object?[] args) => ZylCommandController.Instance.GetValueForKey(key, result =>
    {
        if (result.Succeeded && args is [Action<string> answer, ..]) answer(result.Value.StringValue);
    });

    static void Report(QXConnectionEvent report, object? value) => EventMachine.SendEvent(report, value);
}
