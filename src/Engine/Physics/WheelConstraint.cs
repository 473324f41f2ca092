using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// Spring, motor, brake and friction of a wheel. They are solved together with contacts and joints, so that a braked robot
/// stands still on a slope whatever hangs on it.
/// </summary>
sealed unsafe class WheelConstraint : Constraint<WheelForces>
{
    static readonly uint dispatch = RegisterFullConstraint(&Prepare, &Iterate);

    protected override void Create()
    {
        DispatchId = dispatch;
        base.Create();
    }

    static void Prepare(ref ConstraintData data, in TimeStep step)
    {
        ref var wheel = ref Unsafe.As<ConstraintData, WheelForces>(ref data);
        if (!wheel.Grounded) return;
        ref var body = ref wheel.Body.Data;
        float seconds = step.SubstepDt;

        // An implicit spring: stable however stiff it is.
        wheel.Softness = 1 / (seconds * (wheel.Damping + seconds * wheel.Spring));
        wheel.Target = wheel.Pressed * seconds * wheel.Spring * wheel.Softness;
        wheel.LiftMass = 1 / (Yield(body, wheel.Arm, wheel.Up) + wheel.Softness);
        wheel.PushMass = 1 / Yield(body, wheel.Arm, wheel.Ahead);
        wheel.HoldMass = 1 / Yield(body, wheel.Arm, wheel.Aside);
        Apply(ref body, wheel.Arm, wheel.Lift * wheel.Up + wheel.Push * wheel.Ahead + wheel.Hold * wheel.Aside);
    }

    static void Iterate(ref ConstraintData data, in TimeStep step)
    {
        ref var wheel = ref Unsafe.As<ConstraintData, WheelForces>(ref data);
        if (!wheel.Grounded) return;
        ref var body = ref wheel.Body.Data;

        float before = wheel.Lift;
        wheel.Lift = MathF.Max(0, before + wheel.LiftMass * (wheel.Target - wheel.Slip * wheel.Up - wheel.Softness * before));
        Apply(ref body, wheel.Arm, (wheel.Lift - before) * wheel.Up);

        var slip = wheel.Slip;
        float drive = wheel.Drive * step.SubstepDt, brake = wheel.Brake * step.SubstepDt;
        float push = Math.Clamp(wheel.Push - wheel.PushMass * (slip * wheel.Ahead), drive - brake, drive + brake);
        float hold = wheel.Hold - wheel.HoldMass * (slip * wheel.Aside);

        float most = wheel.Grip * wheel.Lift;
        if (wheel.Brake > 0)
        {
            // A locked wheel slides straight on, whichever way it points.
            float part = MathF.Min(1, most / MathF.Sqrt(push * push + hold * hold + float.Epsilon));
            push *= part;
            hold *= part;
        }
        else
        {
            // What the motor uses up is missing at the side: a spinning wheel has no hold there.
            push = Math.Clamp(push, -most, most);
            float used = most > 0 ? MathF.Min(1, push / most * (push / most)) : 1;
            float rest = wheel.SideGrip * wheel.Lift * MathF.Sqrt(1 - used);
            hold = Math.Clamp(hold, -rest, rest);
        }
        Apply(ref body, wheel.Arm, (push - wheel.Push) * wheel.Ahead + (hold - wheel.Hold) * wheel.Aside);
        wheel.Push = push;
        wheel.Hold = hold;
        wheel.Locked = MathF.Abs(push - drive) < brake;
    }

    /// <summary>The speed that a unit impulse in this direction gives the contact point.</summary>
    static float Yield(in RigidBodyData body, in JVector arm, in JVector direction)
    {
        var turn = arm % direction;
        return JVector.Multiply(direction, body.InverseMassVector) * direction + JVector.Transform(turn, body.InverseInertiaWorld) * turn;
    }

    static void Apply(ref RigidBodyData body, in JVector arm, in JVector impulse)
    {
        body.Velocity += JVector.Multiply(impulse, body.InverseMassVector);
        body.AngularVelocity += JVector.Transform(arm % impulse, body.InverseInertiaWorld);
    }
}
