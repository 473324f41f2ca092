namespace Wheelhouse.Bridge;

/// <summary>What the device library is told about its link to the robot.</summary>
public enum ZylConnectionKeys { Open, Close, SetWiFiIP, SetWiFiPort }
