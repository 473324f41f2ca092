namespace Wheelhouse.Connection;

/// <summary>What <see cref="SystemQXConnection"/> reports and can be asked, and what the connection's pages tell their view.</summary>
public enum QXConnectionEvent
{
    /// <summary>[int]</summary>
    SignalQualityChange,

    /// <summary>[int percent]</summary>
    BatteryPowerPercentChange,

    /// <summary>[<see cref="QXWifiMode"/>]</summary>
    WiFiModeChange,

    /// <summary>[string? name]: the Wi-Fi network that this machine is on</summary>
    WiFiSSIDChange,

    /// <summary>[string]: see <see cref="GetWifiPassword"/></summary>
    WifiPassword,

    /// <summary>[string]: by which robots know this application</summary>
    ConnectionGUID,

    // Requests, answered with a report before they return
    GetIsConnect,
    GetSignalQuality,
    GetBatteryPowerPercent,
    GetWiFiMode,
    GetWiFiSSID,

    /// <summary>[Action&lt;string&gt;]: gets the name of the robot's own network once the robot has answered</summary>
    GetZylWifiLinkSSID,

    /// <summary>[Action&lt;string&gt;]: the same for its password</summary>
    GetZylWifiLinkPassword,

    /// <summary>[string? network]: asks for the password that is remembered, or "(null)"</summary>
    GetWifiPassword,
    GetConnectionGUID,

    /// <summary>[string? password]: remembers it for the network that this machine is on</summary>
    SaveWiFiPassword,

    /// <summary>Opens the system's own settings, to join another network.</summary>
    OpenSettingView,

    /// <summary>[string]</summary>
    ChangeTopBarTittle,
    CloseQXConnectionUI,
}
