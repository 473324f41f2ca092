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
    readonly IControl control = ControllerFactory.Current;
    readonly Subscriptions subscriptions;
    readonly ZylConnectionController pairing = ZylConnectionController.Instance;
    readonly ZylNetworkManager network = ZylNetworkManager.DefaultManager;
    LinkMode mode = LinkMode.None;
    int signal, battery;
    bool isConnect, hadRobot, isResting;

    public SystemQXConnection() => subscriptions = new(control);

    public void start()
    {
        subscriptions.Robot(ZylVyrmekSystemConnection, OnConnection);
        subscriptions.Robot(ZylAirLinkSignalQuality, (int quality) => Report(SignalQualityChange, signal = quality));
        subscriptions.Robot(ZylWiFiLinkMode, OnWiFiLinkMode);
        subscriptions.Robot(ZylVyrmekBatteryPowerPercent, (int percent) => Report(BatteryPowerPercentChange, battery = percent));
        subscriptions.Robot(ZylWiFiLinkInterference, OnInterference);
        subscriptions.Robot(ZylVyrmekSystemIsLowPowerConsumption, OnIsLowPowerConsumption);

        network.OnSSIDChanged += OnWifiSSIDChange;
        OnWifiSSIDChange(network.SSID);

        subscriptions.Bus(GetIsConnect, _ => ReportConnection());
        subscriptions.Bus(CommonEventID.Event_GetRobotIsConnect, _ => ReportConnection());
        subscriptions.Bus(GetSignalQuality, _ => Report(SignalQualityChange, signal));
        subscriptions.Bus(GetBatteryPowerPercent, _ => Report(BatteryPowerPercentChange, battery));
        subscriptions.Bus(GetWiFiMode, _ => Report(WiFiModeChange, mode));
        subscriptions.Bus(GetWiFiSSID, _ => Report(WiFiSSIDChange, network.SSID));
        subscriptions.Bus(GetZylWifiLinkSSID, args => Ask(ZylWiFiLinkSSID, args));
        subscriptions.Bus(GetZylWifiLinkPassword, args => Ask(ZylWiFiLinkPassword, args));
        subscriptions.Bus(GetWifiPassword, args => Report(WifiPassword, pairing.GetWiFiPassword(args.FirstOrDefault() as string)));
        subscriptions.Bus(GetConnectionGUID, _ => Report(ConnectionGUID, pairing.AppID.ToString(CultureInfo.InvariantCulture)));
        subscriptions.Bus(SaveWiFiPassword, args => pairing.SetWiFiPassword(args.FirstOrDefault() as string));
        subscriptions.Bus(OpenSettingView, _ => ZylControllerManager.Instance.GetNativeController().OpenSettingsView());

        SetConnection(control.IsConnect);
    }

    public void stop()
    {
        subscriptions.Dispose();
        network.OnSSIDChanged -= OnWifiSSIDChange;
    }

    void OnConnection(bool connected)
    {
        SetConnection(connected);
        if (isConnect) Toast.MakeMessage(Languages.GetTextByKey("common_connect_sucess_toast"), ToastSheme.Sucess);
    }

    void SetConnection(bool connected)
    {
        Debuger.Log($"QXConnection: OnVyrmekSystemConnection:{connected}");
        if (connected) AnalyticTool.SetRobotConnectedFlag();
        else if (isConnect) EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", false, $"{mode}");
        if (connected != isConnect) Application.Current.Scene.PlaySound(!connected ? "link_lost" : hadRobot ? "link_back" : "ready");
        isConnect = connected;
        hadRobot |= connected;
        ReportConnection();
        if (!connected) Report(WiFiModeChange, mode = LinkMode.None);
    }

    void OnWiFiLinkMode(LinkMode now)
    {
        Debuger.Log($"QXConnection: OnWiFiLinkMode:{now}");
        if (now != LinkMode.None && now != mode)
        {
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode", $"{now}");
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_wifi_mode_duration", true, $"{now}");
        }
        Report(WiFiModeChange, mode = now);
    }

    void OnIsLowPowerConsumption(bool rests)
    {
        if (rests && !isResting) Toast.MakeMessage(Languages.GetTextByKey("setting_system_autosleep_toast"), ToastSheme.Sucess);
        isResting = rests;
    }

    void OnInterference(long level)
    {
        string? warning = level switch
        {
            1 => "当前无线环境干扰大，请谨慎操作",
            2 => "图传链路遭遇干扰",
            3 => "遥控链路遭遇干扰",
            4 => "信号弱，请避免遮挡，调整天线或适当返回设备",
            5 when mode == LinkMode.Station => "信号饱和，建议与路由器保持适当距离",
            5 when mode == LinkMode.AP => "信号饱和，建议与移动设备保持适当距离",
            _ => null,
        };
        if (warning is not null) Debuger.LogWarning(warning);
    }

    void OnWifiSSIDChange(string? ssid) => Report(WiFiSSIDChange, ssid);

    /// <summary>Has the robot answer a page's question; without an answer nobody is called.</summary>
    static void Ask(ZylKeys key, object?[] args) => ZylCommandController.Instance.GetValueForKey(key, result =>
    {
        if (result.Succeeded && args is [Action<string> answer, ..]) answer(result.Value.StringValue);
    });

    void ReportConnection() => EventMachine.SendEvent(CommonEventID.Event_RobotIsConnect, isConnect);

    static void Report(QXConnectionEvent report, object? value) => EventMachine.SendEvent(report, value);
}
