using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The speed level, and the top speeds and accelerations of the custom level with their ranges.</summary>
public sealed class SpeedLimitsModule : RobotModule
{
    /// <summary>A slope of so much is 1 m/s².</summary>
    const float SlopeUnit = 20;

    readonly Dictionary<ZylKeys, float> custom = [];
    long level;
    Vector2 speed;
    long steeredFrame;

    long Level => Get<MatchModule>().SpeedLevel ?? level;

    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemChassisSpeedLevel, SpeedLevels.Medium);
        Keys.Remember(ZylVyrmekSystemChassisSpeedLevel);
        RefuseIf<ZylLongParamValue>(ZylVyrmekSystemChassisSpeedLevel,
            static chosen => chosen.value is < SpeedLevels.Fast or > SpeedLevels.Custom);
        On<ZylLongParamValue>(ZylVyrmekSystemChassisSpeedLevel, chosen => level = chosen.value);
        Start(1.5f, min: 0.5f, max: 3,
            (ZylMainControllerMaxSpeedForward, ZylMainControllerMaxSpeedForwardConfig),
            (ZylMainControllerMaxSpeedBackward, ZylMainControllerMaxSpeedBackwardConfig),
            (ZylMainControllerMaxSpeedLateral, ZylMainControllerMaxSpeedLateralConfig));
        Start(50, min: 10, max: 100,
            (ZylMainControllerSlopeY, ZylMainControllerSlopSpeedYConfig),
            (ZylMainControllerSlopeX, ZylMainControllerSlopSpeedXConfig),
            (ZylMainControllerSlopeBreakY, ZylMainControllerSlopBreakYConfig),
            (ZylMainControllerSlopeBreakX, ZylMainControllerSlopBreakXConfig));
    }

    internal override void OnStart() => level = Keys.Get<ZylLongParamValue>(ZylVyrmekSystemChassisSpeedLevel).value;

    /// <summary>This frame's metres a second, forward and to the right, for a stick that goes each way from -1 to 1.</summary>
    internal Vector2 Steer(Vector2 stick)
    {
        if (Scene.Frame > steeredFrame + 1) speed = default;   // without orders the robot has stopped
        steeredFrame = Scene.Frame;
        var wanted = stick * TopSpeed(backward: stick.X < 0);
        speed = Level != SpeedLevels.Custom ? wanted : new(
            Ramp(speed.X, wanted.X, ZylMainControllerSlopeY, ZylMainControllerSlopeBreakY),
            Ramp(speed.Y, wanted.Y, ZylMainControllerSlopeX, ZylMainControllerSlopeBreakX));
        return speed;
    }

    /// <summary>What full sticks reach, in metres a second: along the robot and sideways.</summary>
    internal Vector2 TopSpeed(bool backward) => Get<MatchModule>().TopSpeed is { } speed ? new(speed) : Level switch
    {
        SpeedLevels.Custom => new(custom[backward ? ZylMainControllerMaxSpeedBackward : ZylMainControllerMaxSpeedForward],
            custom[ZylMainControllerMaxSpeedLateral]),
        var level => new(SpeedLevels.TopSpeed(level)),
    };

    float Ramp(float now, float wanted, ZylKeys speedingUp, ZylKeys braking)
    {
        float most = custom[(wanted - now) * now < 0 ? braking : speedingUp] / SlopeUnit * Engine.Scene.FrameSeconds;
        return now + Math.Clamp(wanted - now, -most, most);
    }

    void Start(float value, float min, float max, params (ZylKeys Value, ZylKeys Range)[] limits)
    {
        foreach (var (key, range) in limits)
        {
            Keys[range] = FormattableString.Invariant($$"""{"defaultValue":{{value}},"minValue":{{min}},"maxValue":{{max}}}""");
            Keys.Set(key, value);
            Keys.Remember(key);
            On(key, Take);
            Take();

            // The range keeps a slope above 0: with one of 0 the robot could never slow down
            void Take() => custom[key] = Math.Clamp(Keys.Get<ZylFloatParamValue>(key).FloatValue, min, max);
        }
    }
}
