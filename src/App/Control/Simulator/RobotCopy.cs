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

    /// <summary>Metres and radians a second of a copy that is near the driven robot. One that caught up faster would fling it.</summary>
    const float Fastest = 2 * SimulatedRobot.FullSpeed, FastestTurn = 2 * SimulatedRobot.FullTurn * MathF.PI / 180;

    /// <summary>Metres from the driven robot at which that begins. Farther off a copy keeps up with what rules and skills allow.</summary>
    const float Near = 1, FastestAfar = 10;

    /// <summary>
    /// Metres a second at which a copy shoves the driven robot. Nothing stops the copy, and how the driven robot moves goes out to where
    /// it is a copy itself: at full speed each would fling the other. With none, robots that want the same place would block each other.
    /// </summary>
    const float Shove = 0.3f;

    /// <summary>
    /// The cosine of 18°: a robot that is tilted by more is not shoved, or it would be lifted onto boards and over walls. Ramps have 10°.
    /// </summary>
    const float Tipping = 0.95f;

    /// <summary>Metres by which the copy is behind only after a gap in the line.</summary>
    const float FarBehind = 0.3f;

    /// <summary>Metres between two robots: up to the first one stands in the other, from the second they are apart.</summary>
    const float Within = 0.16f, Apart = 0.48f;

    SimulatedRobot robot = null!;

    /// <summary>The robot that is driven in this world.</summary>
    SimulatedRobot? own;
    RobotPose? pose;
    float age;

    float DistanceToOwn =>
        own is { Destroyed: false } ? Vector3.Distance(Node.WorldPosition, own.Node.WorldPosition) : float.PositiveInfinity;

    /// <summary>Takes the newest pose.</summary>
    public void Follow(RobotPose newest)
    {
        if (pose is null || Vector3.Distance(Node.WorldPosition, newest.Position) > Jump)
        {
            Node.WorldPosition = newest.Position;
            Node.WorldRotation = newest.Rotation;
            robot.SetGimbal(newest.Pitch, newest.Yaw);
            MakeRoom(isLate: true);
        }
        if (robot.Health != newest.Health) robot.Health = newest.Health;
        pose = newest;
        age = 0;
    }

    protected override void OnCreate()
    {
        robot = Node.Get<SimulatedRobot>()!;
        robot.Body.Kinematic = true;
        RobotSolids.BuildFender(Node);
    }

    protected override void OnUpdate(float seconds)
    {
        if (pose is not { } last) return;
        age += seconds;
        var expected = last.Position + last.Velocity * Math.Min(age, LongestGuess);
        var way = expected - Node.WorldPosition;
        MakeRoom(way.Length() > FarBehind);
        var velocity = (age < LongestGuess ? last.Velocity : default) + way * Eagerness;
        velocity = AtMost(DistanceToOwn < Near ? Fastest : FastestAfar, velocity);
        robot.Body.Velocity = DistanceToOwn < Apart && robot.Body.Through is null ? Softened(velocity) : velocity;

        // For small angles a rotation's vector part is half the angle about its axis
        var missing = last.Rotation * Quaternion.Conjugate(Node.WorldRotation);
        var turn = new Vector3(missing.X, missing.Y, missing.Z) * (missing.W < 0 ? -2 : 2);
        robot.Body.AngularVelocity = AtMost(FastestTurn, turn * Eagerness);

        var head = robot.Attitude;
        float part = Eagerness * seconds;
        robot.SetGimbal(float.Lerp(head.Pitch, last.Pitch, part), float.Lerp(head.YawOpposite, last.Yaw, part));
    }

    /// <summary>A velocity that brings the copy toward the driven robot by no more than it may shove.</summary>
    Vector3 Softened(Vector3 velocity)
    {
        var toward = Vector3.Normalize(own!.Node.WorldPosition - Node.WorldPosition);
        return velocity - toward * Math.Max(0, Vector3.Dot(velocity, toward) - (own.Node.Up.Y < Tipping ? 0 : Shove));
    }

    /// <summary>
    /// On a bad line two robots can come to the same place, each of them in a world where the other wasn't there yet. Then they are no
    /// obstacle to each other until they have parted.
    /// </summary>
    void MakeRoom(bool isLate)
    {
        if (own is not { Destroyed: false }) own = Scene.All<SimulatedRobot>().FirstOrDefault(static other => !other.Body.Kinematic);
        if (own is null) return;
        float distance = DistanceToOwn;
        if (distance >= Apart) robot.Body.Through = null;
        else if (isLate || distance <= Within) robot.Body.Through = own.Body;
    }

    static Vector3 AtMost(float length, Vector3 vector) => vector.Length() > length ? Vector3.Normalize(vector) * length : vector;
}
