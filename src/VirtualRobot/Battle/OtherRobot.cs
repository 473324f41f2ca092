using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>Another player's robot as it is seen and heard in this one's world.</summary>
sealed class OtherRobot
{
    /// <summary>A state that is up to so many behind the newest was overtaken. Any other counts, so a damaged number soon heals.</summary>
    const int MostOvertaken = 32;

    const float FlashSeconds = 0.15f;

    /// <summary>What vision recognises: wheels to roof.</summary>
    static readonly Vector3 size = new(0.30f, 0.30f, 0.36f);

    readonly Sounds sounds = Application.Current.Part<Sounds>();
    readonly Node group;
    readonly RobotCopy copy;
    readonly StandIn standIn;
    readonly Turnstile hits, beams;
    byte? sequence;
    Color light;
    double flashEnd;
    Place heardAt;

    public OtherRobot(int peer, Node world)
    {
        // Its beads are put beside it, and must go with it
        group = world.AddChild("Other");
        var node = group.AddChild("Robot");
        (Peer, Robot, copy, standIn) = (peer, node.Add<SimulatedRobot>(), node.Add<RobotCopy>(), node.Add<StandIn>());
        (hits, beams) = (new(Robot), new(Robot));
    }

    public int Peer { get; }
    public SimulatedRobot Robot { get; }
    public int PlayerID => standIn.PlayerID;

    public Thing Thing => new(ThingKind.Robot, PlayerID,
        Matrix4x4.CreateFromQuaternion(Robot.Node.WorldRotation) with { Translation = Center }, size, Robot.Node);

    Vector3 Center => Robot.Node.WorldPosition + Robot.Node.Up * size.Y / 2;

    public void Follow(in FloorMessage state)
    {
        if (sequence is { } newest && (byte)(newest - state.Sequence) < MostOvertaken) return;
        if (sequence is not null && state.Pose.Health < Robot.Health) flashEnd = Robot.Scene.Time + FlashSeconds;
        sequence = state.Sequence;
        standIn.PlayerID = state.PlayerID;
        light = state.Light;
        var paint = state.IsRed ? RobotPaint.Red : RobotPaint.Blue;
        if (Robot.Model.Paint != paint) Robot.Model.Paint = paint;
        copy.Follow(state.Pose);
    }

    public void Shoot(ZylGunType gun)
    {
        Robot.Gun = gun;
        Robot.FireOnce();
        sounds.Play(gun == ZylGunType.Infrared ? "infrared" : "shot", heardAt);
    }

    /// <summary>Has hit once more. Hits count at a rate of fire, however they come.</summary>
    public void Hit(float secondsPerShot, Action feel) => hits.Pass(secondsPerShot, feel);

    /// <summary>Has reached this robot with a skill, and can send its next one only after a pause.</summary>
    public void Beam(float pause, Action feel) => beams.Pass(pause, feel);

    /// <param name="listener">The own robot's camera.</param>
    public void Step(in CameraView listener)
    {
        Robot.Shine(ZylLEDDeviceIDMask.All, Robot.Scene.Time < flashEnd ? Color.White : light);
        heardAt = new(Vector3.Distance(listener.Position, Center), float.DegreesToRadians(listener.AnglesTo(Center).X));
        sounds.Others.Move(Peer, heardAt, Math.Min(1, Robot.Speed.Length() / SimulatedRobot.FullSpeed));
    }

    public void Remove() => group.DestroyNow();
}
