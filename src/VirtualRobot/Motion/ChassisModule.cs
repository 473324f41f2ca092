using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The chassis: drives at a speed that it is given, and reports how fast it goes.</summary>
public sealed class ChassisModule : RobotModule
{
    /// <summary>Holds until another one comes, or a stick is moved.</summary>
    ChassisPacket? speed;
    Vector2 reportedSpeed;

    internal override void OnCreate()
    {
        Keys[ZylVyrmekChassisMode] = """{"current_mode":16}""";
        On(ZylMainControllerChassisSpeedMode, SetSpeed);
        On(ZylMainControllerChassisFollowMode, SetSpeed);
        // It takes sticks and speeds in every mode, and always reports its speed
        KeepAndTell(ZylMainControllerChassisCarControlMode);
        Keep(ZylVyrmekOpenChassisSpeedUpdates, ZylVyrmekCloseChassisSpeedUpdates);
        Get<SteeringModule>().SticksMoved += () => speed = null;
    }

    /// <summary>A robot that nobody can reach must not drive on.</summary>
    internal override void OnLink(bool up) => speed = null;

    internal override void OnUpdate()
    {
        if (speed is { } set && !Get<SteeringModule>().Interlock.IsBlocked) Get<SteeringModule>().Drive(set.X, set.Y, -set.Z);
    }

    /// <summary>Reports ten times a second while the speed changes, in steps of 5 cm/s.</summary>
    internal override void OnLateUpdate()
    {
        if (!World.IsBuilt || Scene.Frame % 6 != 0) return;
        var now = Vector2.Round(Body.Speed * 20) / 20;
        if (now != reportedSpeed) Keys.Set(ZylVyrmekChassisSpeed, new QXVyrmekChassisSpeedParamValue { xSpeed = now.X, ySpeed = now.Y });
        reportedSpeed = now;
    }

    void SetSpeed(Payload payload) => speed = ChassisPacket.Unpack(payload.Number ?? 0);
}
