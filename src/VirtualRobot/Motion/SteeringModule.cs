using System.Numerics;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>
/// Decides in each frame who moves chassis and gimbal: a module that steers by itself goes before the sticks.
/// Everything said here holds for one frame. Speeds are metres and degrees a second; right and up are positive.
/// </summary>
public sealed class SteeringModule : RobotModule
{
    readonly record struct DriveOrder(float Forward, float Right, float Turn, bool FollowsHead);

    StickPacket? sticks;
    DriveOrder? drive;
    Vector2? aim;
    Vector2 addedAim;
    float speedFactor = 1;

    /// <summary>Stops the sticks, and following.</summary>
    internal Interlock Interlock { get; } = new();

    /// <summary>The sticks of this frame; centred while they are blocked.</summary>
    internal StickPacket Sticks => sticks.GetValueOrDefault();

    internal bool AreSticksMoved => !Sticks.IsCentred;

    /// <summary>Raised in each frame in which a stick is off its centre.</summary>
    internal event Action? SticksMoved;

    internal override void OnCreate() => On(ZylMainControllerVirtualStick, payload => Steer(StickPacket.Unpack(payload.Number ?? 0)));

    /// <summary>Steers by a pair of sticks. Centred ones don't undo what another pair says in the same frame.</summary>
    internal void Steer(StickPacket pair)
    {
        if (Interlock.IsBlocked) return;
        if (pair.IsCentred)
        {
            sticks ??= pair;
        }
        else
        {
            sticks = pair;
            SticksMoved?.Invoke();
        }
    }

    /// <summary>Moves the chassis along its own axes, in place of the sticks. The head keeps its direction.</summary>
    internal void Drive(float forward, float right, float turn) => drive = new(forward, right, turn, FollowsHead: false);

    /// <summary>Drives as the sticks do, in their place: forward is where the head looks, and the chassis turns after it.</summary>
    internal void DriveByHead(float forward, float right) => drive = new(forward, right, 0, FollowsHead: true);

    /// <summary>Drives so many times as fast, whoever steers.</summary>
    internal void ScaleSpeed(float factor) => speedFactor *= factor;

    /// <summary>Turns the head in place of the sticks.</summary>
    internal void Aim(float up, float right) => aim = new(right, up);

    /// <summary>Turns the head on top of whatever else turns it.</summary>
    internal void AddAim(float up, float right) => addedAim += new Vector2(right, up);

    /// <summary>A speed forward and to the right, slowed down as far as needed to stay within what full sticks reach.</summary>
    internal Vector2 Limit(Vector2 speed)
    {
        var excess = Vector2.Abs(speed) / Get<SpeedLimitsModule>().TopSpeed(backward: speed.X < 0);
        return speed / Math.Max(1, Math.Max(excess.X, excess.Y));
    }

    /// <summary>Hands this frame's orders to the body.</summary>
    internal void Apply()
    {
        if (drive is null && sticks is { } pair)
        {
            var speed = StickSpeed(pair);
            DriveByHead(speed.X, speed.Y);
        }
        if (drive is { FollowsHead: true } byHead) Body.DriveByHead(byHead.Forward * speedFactor, byHead.Right * speedFactor);
        else if (drive is { } order) Body.Drive(order.Forward * speedFactor, order.Right * speedFactor, order.Turn);
        var turn = (aim ?? StickTurn(Sticks)) + addedAim;
        if (turn != default) Body.Aim(turn.Y, turn.X);
        sticks = null;
        drive = null;
        aim = null;
        addedAim = default;
        speedFactor = 1;
    }

    /// <summary>Forward and to the right.</summary>
    Vector2 StickSpeed(StickPacket pair) =>
        Get<SpeedLimitsModule>().Steer(Vector2.Clamp(new(pair.LeftVertical, pair.LeftHorizontal), -Vector2.One, Vector2.One));

    /// <summary>
    /// How fast a stick turns the head, to the right and up. It is slower with zoom, so that the picture moves as fast as without.
    /// </summary>
    Vector2 StickTurn(StickPacket pair) =>
        new Vector2(pair.RightHorizontal, pair.RightVertical) * SimulatedRobot.FullTurn / Get<CameraModule>().Magnification;
}
