using System.Runtime.InteropServices;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Jitter2.Unmanaged;

namespace Engine;

/// <summary>What one wheel does to its body in a step, in the solver's units.</summary>
[StructLayout(LayoutKind.Sequential)]
struct WheelForces
{
    // Every constraint begins with these five.
    readonly int state;
    readonly uint dispatch;
    readonly ulong id;
    public readonly JHandle<RigidBodyData> Body;
    readonly JHandle<RigidBodyData> ground;

    public bool Grounded;

    /// <summary>The way from the body's centre of mass to where the wheel touches the ground.</summary>
    public JVector Arm;

    /// <summary>Away from the ground, the way the wheel rolls, and to its right.</summary>
    public JVector Up, Ahead, Aside;

    /// <summary>How far the spring is pressed, its force for each unit of that and for each unit of speed.</summary>
    public float Pressed, Spring, Damping;

    /// <summary>Forces of motor and brake at the rim.</summary>
    public float Drive, Brake;

    /// <summary>Friction for each unit of load, along the wheel and across it.</summary>
    public float Grip, SideGrip;

    /// <summary>Impulses so far, kept as the start of the next step.</summary>
    public float Lift, Push, Hold;

    /// <summary>The brake is stronger than what the ground does to the rim.</summary>
    public bool Locked;

    // Worked out at the start of a step.
    public float Softness, Target, LiftMass, PushMass, HoldMass;

    /// <summary>How fast the body moves where the wheel touches the ground.</summary>
    public readonly JVector Slip => Body.Data.Velocity + Body.Data.AngularVelocity % Arm;
}
