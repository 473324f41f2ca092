namespace Wheelhouse.Bridge;

/// <summary>Reads the secrets that the device library keeps. Use one at once and store it nowhere.</summary>
public static class ZylRoboSecurity
{
    public static string GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex index) =>
        ZylDeviceBridge.Instance.GetStringValueWithEvent(new(ZylBridgeEventType.Security, (uint)index));
}
