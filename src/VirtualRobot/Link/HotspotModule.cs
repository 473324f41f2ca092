using Wheelhouse.Bridge;
using Wheelhouse.Computer;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Takes a new name and password for the robot's hotspot. They are in force once its Wi-Fi has started again.</summary>
public sealed class HotspotModule : RobotModule
{
    WiFiAccess? next;

    WiFiAccess Next => next ?? Get<WiFiModule>().Hotspot;

    internal override void OnCreate()
    {
        RefuseIf<ZylStringParamValue>(ZylWiFiLinkSSID, static name => !HotspotRules.IsName(name.StringValue));
        RefuseIf<ZylStringParamValue>(ZylWiFiLinkPassword, static password => !HotspotRules.IsPassword(password.StringValue));
        On<ZylStringParamValue>(ZylWiFiLinkSSID, name => next = Next with { Name = name.StringValue });
        On<ZylStringParamValue>(ZylWiFiLinkPassword, password => next = Next with { Password = password.StringValue });
        On(ZylWiFiLinkReboot, () => Get<WiFiModule>().RestartHotspot(Next));
    }
}
