using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>
/// A wheel with slanted rollers. Four of them push a robot any way; each turns as far as its rollers let it.
/// </summary>
/// <param name="node">The wheel's place on the robot.</param>
/// <param name="slant">1 where the rollers carry a wheel that turns forward to the right, -1 where they carry it to the left.</param>
sealed class MecanumWheel(Body mUnderpen, Node node, int slant)
{
    /// <summary>Decimetres, as the robot is built.</summary>
    const float Radius = 0.56f;

    /// <summary>Newton metres for each metre a second that the ground is too slow or too fast.</summary>
    const float Strength = 0.36f;

    readonly Node mModel = node["Model"];
    readonly Wheel mWheel = Fit(node["Wheel"]);
    float mTurned;

    /// <summary>How fast the robot moves where this wheel stands, over the ground.</summary>
    Vector3 Speed => mUnderpen.Velocity + Arm(mUnderpen.AngularVelocity);

    /// <summary>Turns a minute, and degrees from 0 to 360, as its motor measures them.</summary>
    public (float Speed, float Angle) Reading => (Offset * 60 / MathF.Tau, (float.RadiansToDegrees(mTurned) + 360) % 360);

    /// <summary>Turns a minute on top of what the ground makes it turn: for a robot that is lifted.</summary>
    public float Spin { get; set; }

    /// <summary>Newton metres of its motor.</summary>
    public float Torque { get => mWheel.MotorTorque; set => mWheel.MotorTorque = value; }

    /// <summary>Degrees to the right of the front in which it pushes.</summary>
    public float Angle { get => mWheel.Steering; set => mWheel.Steering = value; }

    /// <summary>Whether its brake holds it.</summary>
    public bool IsBreak { get => mWheel.BrakeTorque > 0; set => mWheel.BrakeTorque = value ? 500 : 0; }

    /// <summary>The radians a second by which the wheel is seen to turn.</summary>
    public float Offset { get; private set; }

    public bool Grounded => mWheel.Ground is not null;

    static Wheel Fit(Node node)
    {
        var wheel = node.Add<Wheel>();
        wheel.Radius = Radius;
        wheel.Travel = 0.1f;
        wheel.Grip = 0.6f;
        wheel.SideGrip = 0;
        return wheel;
    }

    /// <summary>Pushes until the robot has this speed and turn, in metres and radians a second.</summary>
    public void Push(Vector3 velocity, Vector3 turn)
    {
        // On a slope it carries its quarter of the weight as well, else the robot would roll down
        var uphill = Vector3.UnitY - mWheel.GroundNormal * mWheel.GroundNormal.Y;
        var weight = uphill * (mUnderpen.Mass / 4 * Physics.Gravity * Radius * RobotModel.Scale);
        var torque = Strength * (velocity + Arm(turn) - Speed) + weight;
        float ahead = Vector3.Dot(torque, node.Forward), aside = Vector3.Dot(torque, node.Right);
        Angle = float.RadiansToDegrees(MathF.Atan2(aside, ahead));
        Torque = MathF.Sqrt(ahead * ahead + aside * aside);
        IsBreak = false;
    }

    public void Hold()
    {
        Torque = 0;
        IsBreak = true;
    }

    /// <summary>Shows the wheel where the spring holds it, rolled on.</summary>
    public void Roll(float seconds)
    {
        var speed = Speed;
        float rim = Vector3.Dot(speed, node.Forward) + slant * Vector3.Dot(speed, node.Right);
        Offset = rim / (Radius * RobotModel.Scale) + Spin / 60 * MathF.Tau;
        mTurned = (mTurned + Offset * seconds) % MathF.Tau;
        mModel.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, mTurned);
        mModel.WorldPosition = mWheel.Hub;
    }

    Vector3 Arm(Vector3 turn) => Vector3.Cross(turn, node.WorldPosition - mUnderpen.Node.WorldPosition);
}
