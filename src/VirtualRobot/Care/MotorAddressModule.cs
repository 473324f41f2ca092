using System.Numerics;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Learns which motor has which wheel as one after the other is turned by hand, and runs single wheels to try them.</summary>
public sealed class MotorAddressModule : RobotModule
{
    const int StartFlag = 1, UnderWay = 1, Wheels = 4;
    const float SecondsPerWheel = 2;

    /// <summary>How many wheels are known; null while no addressing runs.</summary>
    int? known;

    /// <summary>Turns a minute of the wheels at front left, front right, back left and back right.</summary>
    public Vector4 WheelSpeeds { get; private set; }

    HandsModule Hands => Get<HandsModule>();

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekMainControllerEscEncodingStatus);
        On<ZylLongParamValue>(ZylVyrmekMainControllerEscEncodeFlag, flag =>
        {
            Stop();
            if (flag.IntValue == StartFlag) AwaitWheel(0);
        });
        On<ZylChassisWheelSpeedParamValue>(ZylMainControllerWheelSpeed, speeds =>
            Spin(new(speeds.wheelSpeedLeftFront, speeds.wheelSpeedRightFront, speeds.wheelSpeedLeftRear, speeds.wheelSpeedRightRear)));
        Hands.WheelTurned += OnWheelTurned;
    }

    internal override void OnLink(bool up) => Stop();

    void AwaitWheel(int count)
    {
        known = count;
        Hands.Lift();
        if (count < Wheels) Hands.Request(SecondsPerWheel, Hands.TurnWheel);
    }

    void OnWheelTurned()
    {
        if (known is not ({ } count and < Wheels)) return;
        AwaitWheel(++count);
        Keys.Push(ZylVyrmekMainControllerEscEncodingStatus,
            new ZylEscEncodingStatusParamValue { state = UnderWay, percent = 100 * count / Wheels });
    }

    /// <summary>The hands lift the robot for it, or it would drive off.</summary>
    void Spin(Vector4 speeds)
    {
        if (speeds == WheelSpeeds) return;
        WheelSpeeds = speeds;
        Body.SpinWheels(speeds);
        if (speeds != default) Hands.Lift();
        else if (known is null) Hands.Finish();
    }

    void Stop()
    {
        if (known is not null) Hands.Finish();
        known = null;
        Spin(default);
    }
}
