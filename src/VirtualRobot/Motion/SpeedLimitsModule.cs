using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The speed level, and the top speeds and accelerations of the custom level with their ranges.</summary>
public sealed class SpeedLimitsModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemChassisSpeedLevel, 2);
        Start(1.5f, """{"defaultValue":1.5,"minValue":0.5,"maxValue":3.0}""",
            (ZylMainControllerMaxSpeedForward, ZylMainControllerMaxSpeedForwardConfig),
            (ZylMainControllerMaxSpeedBackward, ZylMainControllerMaxSpeedBackwardConfig),
            (ZylMainControllerMaxSpeedLateral, ZylMainControllerMaxSpeedLateralConfig));
        Start(50f, """{"defaultValue":50.0,"minValue":10.0,"maxValue":100.0}""",
            (ZylMainControllerSlopeY, ZylMainControllerSlopSpeedYConfig),
            (ZylMainControllerSlopeX, ZylMainControllerSlopSpeedXConfig),
            (ZylMainControllerSlopeBreakY, ZylMainControllerSlopBreakYConfig),
            (ZylMainControllerSlopeBreakX, ZylMainControllerSlopBreakXConfig));
    }

    void Start(float value, string range, params (ZylKeys Value, ZylKeys Range)[] limits)
    {
        foreach (var limit in limits)
        {
            Keys.Set(limit.Value, value);
            Keys[limit.Range] = range;
        }
    }
}
