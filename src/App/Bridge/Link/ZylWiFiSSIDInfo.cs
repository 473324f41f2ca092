namespace Wheelhouse.Bridge;

/// <summary>A Wi-Fi network in reach.</summary>
public sealed class ZylWiFiSSIDInfo
{
    public string Name = "";

    /// <summary>The machine can join it without being given a password.</summary>
    public bool HasPassword;

    public bool Connected;
}

/// <summary>All networks in reach.</summary>
public sealed class ZylWifiSSIDListData
{
    public List<ZylWiFiSSIDInfo> list = [];
}
