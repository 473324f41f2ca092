using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the robot says of itself as a whole: serial number, working parts and battery.</summary>
public sealed class SystemModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemSerialNumber, "WH0000004F21");
        // Every part but arm and claw
        Keys[ZylVyrmekSystemWorkingDevices] = """{"list":[256,260,768,778,788,789,790,791,1024,5888,5889,6145,6146,6147,6148,6149,6150]}""";
        Keys.Set(ZylVyrmekBatteryPowerPercent, 86);
        Keys.DeclareMoments(ZylVyrmekSystemTaskStatus);
    }
}
