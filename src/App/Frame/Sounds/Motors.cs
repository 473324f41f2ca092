namespace Wheelhouse.Frame;

/// <summary>The own robot's motors. Whoever knows how it moves says so each frame, from 0 to 1.</summary>
public sealed class Motors(Sounds sounds)
{
    readonly MotorLoop motor = new("motor", sounds), roll = new("roll", sounds), slip = new("slip", sounds), gimbal = new("gimbal", sounds);
    Smoothed speed = new(0.08f, 0.25f), slipping = new(0.04f, 0.15f), turning = new(0.06f, 0.15f);

    /// <summary>Speed over the ground, or of the wheels when turning on the spot.</summary>
    public float Speed { get; set; }

    /// <summary>How far wheels and floor disagree.</summary>
    public float Slip { get; set; }

    /// <summary>How fast the gimbal turns against the hull.</summary>
    public float Gimbal { get; set; }

    /// <summary>
    /// How loud the motors are: 1 for a simulated robot. A real one is heard itself: 0 while its live sound is on, 0.5 while it is off.
    /// </summary>
    public float Volume { get; set; } = 1;

    internal void Step(float dt)
    {
        float speed = this.speed.Step(Speed, dt);
        motor.Set(MotorCurves.Motor(speed), Volume);
        roll.Set(MotorCurves.Roll(speed), Volume);
        slip.Set(MotorCurves.Slip(slipping.Step(Slip, dt), speed), Volume);
        gimbal.Set(MotorCurves.Gimbal(turning.Step(Gimbal, dt)), Volume);
    }
}
