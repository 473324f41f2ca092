using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The gimbal: turns at a speed or by an angle, and reports where it looks.</summary>
public sealed class GimbalModule : RobotModule
{
    GimbalAttitude reported;

    internal override void OnCreate()
    {
        On(ZylGimbalResetPosition, () => Body.ResetGimbal());
        On<ZylGimbalSpeedRotationParamValue>(ZylGimbalSpeedRotation, turn => Body.TurnGimbal(turn.pitch / 10f, turn.yaw / 10f));
        On<ZylGimbalAngleRotationParamValue>(ZylGimbalAngleIncrementRotation, turn => TurnBy(turn.pitch / 10f, turn.yaw / 10f, turn.time));
        // These angles count from the front, not from where the gimbal looks
        On<ZylGimbalAngleRotationParamValue>(ZylGimbalAngleFrontYawRotation,
            turn => TurnBy(0, turn.yaw / 10f - Body.Attitude.YawOpposite, turn.time));
        On<ZylGimbalAngleRotationParamValue>(ZylGimbalAngleFrontPitchRotation,
            turn => TurnBy(turn.pitch / 10f - Body.Attitude.Pitch, 0, turn.time));
        // It takes every kind of turn at any time, and always reports its attitude
        KeepAndTell(ZylGimbalControlMode);
        Keep(ZylGimbalSpeedRotationEnabled, ZylGimbalOpenAttitudeUpdates, ZylGimbalCloseAttitudeUpdates);
    }

    internal override void OnLink(bool up)
    {
        if (!up && World.IsBuilt) Body.StopGimbal();
    }

    internal override void OnLateUpdate()
    {
        if (!World.IsBuilt || Scene.Frame % 3 != 0 || Body.Attitude == reported) return;
        reported = Body.Attitude;
        var speed = Body.GimbalSpeed;
        // Written by hand: the serializer would leave most of the garbage of a drive
        Keys[ZylGimbalAttitude] = string.Create(CultureInfo.InvariantCulture,
            $"{{\"pitch\":{reported.Pitch},\"roll\":0,\"yaw\":{reported.Yaw},\"yawOpposite\":{reported.YawOpposite}," +
            $"\"pitchSpeed\":{speed.Y},\"rollSpeed\":0,\"yawSpeed\":{speed.X}}}");
    }

    /// <summary>Turns by so many degrees up and to the right.</summary>
    internal void TurnBy(float pitch, float yaw, float milliseconds)
    {
        if (milliseconds > 0) Body.TurnGimbal(1000 * pitch / milliseconds, 1000 * yaw / milliseconds, milliseconds / 1000);
    }
}
