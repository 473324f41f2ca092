using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Virtual;

/// <summary>One move of the chassis by a distance and an angle. It slows down toward its goal, and fails when it gets no nearer.</summary>
public sealed class PositionMove
{
    /// <summary>The speed is at most so many times the way that is left, a second.</summary>
    const float Gain = 4;

    /// <summary>The wheels take about this long to change their speed; without allowing for it the robot overshoots.</summary>
    const float CoastSeconds = 0.14f;

    /// <summary>Metres and degrees from the goal that count as there.</summary>
    const float DistanceTolerance = 0.004f, AngleTolerance = 0.25f;

    /// <summary>Metres that the wheels roll for a degree of turn; it makes one number of both kinds of progress.</summary>
    const float MetresPerDegree = 0.003f;

    const float BlockedSeconds = 2;

    readonly SimulatedRobot body;
    readonly Vector3 goal;
    readonly float speed, turnSpeed, whole;

    /// <summary>The head's turn against the chassis, which is kept while the chassis turns; null in a straight move.</summary>
    readonly float? headYaw;

    /// <summary>Degrees that earlier moves fell short, which wait for the next turn: a straight move leaves the head alone.</summary>
    readonly float owed;
    float turnLeft, heading, leastLeft, stalledSeconds;

    /// <param name="last">The move before. If the robot still stands at its goal, this one counts from there, else errors add up.</param>
    internal PositionMove(SimulatedRobot body, PositionMove? last, float forward, float right, float turn, float speed, float turnSpeed)
    {
        (this.body, this.speed, this.turnSpeed) = (body, speed, turnSpeed);
        heading = Heading;
        var start = body.Node.WorldPosition;
        if (last is { Status: ZylTaskStatus.Success })
        {
            last.CountTurn();
            if (last.IsWithin(2)) (start, owed) = (last.goal, last.owed + last.turnLeft);
        }
        goal = start + Vector3.Transform(new(right, 0, forward), Node.Turned(0, heading + owed));
        if (turn != 0)
        {
            headYaw = body.Attitude.YawOpposite;
            (turnLeft, owed) = (turn + owed, 0);
        }
        whole = leastLeft = Left;
    }

    public ZylTaskStatus Status { get; private set; }

    public int Percent => Status == ZylTaskStatus.Success || whole == 0 ? 100 : (int)(100 * (1 - leastLeft / whole));

    Vector3 Way => (goal - body.Node.WorldPosition) with { Y = 0 };
    float Heading => body.Attitude.Yaw - body.Attitude.YawOpposite;
    float Left => Way.Length() + Math.Abs(turnLeft) * MetresPerDegree;

    /// <summary>Ends it as failed, unless it has ended.</summary>
    public void Cancel()
    {
        if (Status == ZylTaskStatus.Runing) Status = ZylTaskStatus.Fail;
    }

    /// <param name="steering">Null while the robot may not move, which counts as being blocked.</param>
    internal void Step(SteeringModule? steering)
    {
        CountTurn();
        if (IsWithin(1)) Status = ZylTaskStatus.Success;
        else if (IsBlocked()) Status = ZylTaskStatus.Fail;
        if (Status != ZylTaskStatus.Runing || steering is null) return;

        var ahead = Way - body.Body.Velocity * CoastSeconds;
        var velocity = ahead * Math.Min(Gain, speed / Math.Max(ahead.Length(), DistanceTolerance));
        float turn = Math.Clamp(Gain * turnLeft, -turnSpeed, turnSpeed);
        steering.Drive(Vector3.Dot(velocity, body.Node.Forward), Vector3.Dot(velocity, body.Node.Right), turn);
        // Else the chassis would turn back after the head as soon as the sticks steer again
        if (headYaw is not { } yaw) return;
        float turning = float.RadiansToDegrees(body.Body.AngularVelocity.Y);
        steering.Aim(0, turning + 20 * (yaw - body.Attitude.YawOpposite));
    }

    void CountTurn()
    {
        turnLeft -= MathF.IEEERemainder(Heading - heading, 360);
        heading = Heading;
    }

    bool IsWithin(int tolerances) => Way.Length() < tolerances * DistanceTolerance && Math.Abs(turnLeft) < tolerances * AngleTolerance;

    bool IsBlocked()
    {
        if (Left < leastLeft - DistanceTolerance)
        {
            leastLeft = Left;
            stalledSeconds = 0;
        }
        stalledSeconds += Scene.FrameSeconds;
        return stalledSeconds > BlockedSeconds;
    }
}
