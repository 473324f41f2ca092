using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>
/// Moves the <see cref="SimulatedRobot"/> of its node smoothly after the poses of a robot that is driven on another machine.
/// Nothing pushes it. It moves by its velocity, because a body that is only placed tips over what it runs into.
/// </summary>
public sealed class RobotCopy : Component
{
    /// <summary>How eagerly the copy follows: in a second it would make up so many times what is missing.</summary>
    const float Eagerness = 14;

    /// <summary>Seconds for which it drives on when no newer pose comes.</summary>
    const float LongestGuess = 0.2f;

    /// <summary>Metres beyond which the robot has not driven, but was put there.</summary>
    const float Jump = 1.5f;

    SimulatedRobot robot = null!;
    RobotPose? pose;
    float age;

    /// <summary>Takes the newest pose.</summary>
    public void Follow(RobotPose newest)
    {
        if (pose is null || Vector3.Distance(Node.WorldPosition, newest.Position) > Jump)
        {
            Node.WorldPosition = newest.Position;
            Node.WorldRotation = newest.Rotation;
            robot.SetGimbal(newest.Pitch, newest.Yaw);
        }
        if (robot.Health != newest.Health) robot.Health = newest.Health;
        pose = newest;
        age = 0;
    }

    protected override void OnCreate()
    {
        robot = Node.Get<SimulatedRobot>()!;
        robot.Body.Kinematic = true;
    }

    protected override void OnUpdate(float seconds)
    {
        if (pose is not { } last) return;
        age += seconds;
        var expected = last.Position + last.Velocity * Math.Min(age, LongestGuess);
        robot.Body.Velocity = (age < LongestGuess ? last.Velocity : default) + (expected - Node.WorldPosition) * Eagerness;

        // For small angles a rotation's vector part is half the angle about its axis
        var missing = last.Rotation * Quaternion.Conjugate(Node.WorldRotation);
        robot.Body.AngularVelocity = new Vector3(missing.X, missing.Y, missing.Z) * (missing.W < 0 ? -2 : 2) * Eagerness;

        var head = robot.Attitude;
        float part = Eagerness * seconds;
        robot.SetGimbal(float.Lerp(head.Pitch, last.Pitch, part), float.Lerp(head.YawOpposite, last.Yaw, part));
    }
}
