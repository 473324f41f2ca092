using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Control.SimulatedRobot;

namespace Wheelhouse.Cockpit;

/// <summary>Lets the motors be heard as the robot says that it moves: one that stands against a wall doesn't sound like racing.</summary>
public sealed class MotorSounds : Component
{
    /// <summary>Frames from one look to the next; a robot tells its attitude at least as often.</summary>
    const int Period = 6;

    /// <summary>Metres that a wheel rolls while the hull turns by a degree.</summary>
    const float Lever = 0.0035f;

    readonly Motors motors = Application.Current.Part<Sounds>().Motors;
    IControl control = null!;
    GimbalAttitude before;
    Vector2 told;
    bool robotSounds = true;

    protected override void OnCreate() => this.Robot(ZylKeys.ZylVyrmekSystemSoundEnabled, (bool on) => robotSounds = on);

    protected override void OnEnable()
    {
        control ??= ControllerFactory.Current;
        before = control.GetGimbalAttitude();
        control.AddListener(ZylKeys.ZylVyrmekChassisSpeed, OnChassisSpeed);
    }

    protected override void OnUpdate(float seconds)
    {
        if (Scene.Frame % Period != 0) return;
        var now = control.GetGimbalAttitude();
        var turn = new Vector3(now.YawOpposite - before.YawOpposite, now.Pitch - before.Pitch,
            MathF.IEEERemainder(now.Yaw - now.YawOpposite - (before.Yaw - before.YawOpposite), 360)) / (Period * seconds);
        before = now;
        var simulated = control as UnRealController;
        var speed = simulated?.GetVirtualRobot()?.Machine.Speed ?? (control.IsConnect ? told : default);
        motors.Speed = Math.Min(1, (speed.Length() + Math.Abs(turn.Z) * Lever) / FullSpeed);
        motors.Slip = Math.Min(1, 0.4f * Math.Abs(speed.Y) / FullSpeed);
        motors.Gimbal = Math.Min(1, new Vector2(turn.X, turn.Y).Length() / FullTurn);
        motors.Volume = simulated is not null ? 1 : Volume();
    }

    /// <summary>
    /// Real motors are heard in the robot's live sound, and these stand in for them while it is off. A virtual robot has no others,
    /// so there the switch for the live sound switches these.
    /// </summary>
    float Volume()
    {
        bool isOn = robotSounds && UserSettings.Audio.Value;
        bool isVirtual = Outside.Current.Device is { IsAudible: false };
        if (isVirtual) return isOn ? 1 : 0;
        return isOn ? 0 : 0.5f;
    }

    protected override void OnDisable()
    {
        control.RemoveListener(ZylKeys.ZylVyrmekChassisSpeed, OnChassisSpeed);
        motors.Speed = 0;
        motors.Slip = 0;
        motors.Gimbal = 0;
        told = default;
    }

    void OnChassisSpeed(float x, float y) => told = new(x, y);
}
