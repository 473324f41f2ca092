/*
 * Sends this robot's state, shots, hits and beams to its peers, and plays theirs on the copies
 * here. Outgoing messages go through Tell, incoming ones through Hear, and both do nothing unless
 * the robot takes part in a match. The host first calls Enter and introduces the senders; a
 * sender's first valid state then creates its copy, and later messages act on that copy. Copies go
 * when their peer is gone or when this robot leaves the match.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>
/// Shares the arena with the other virtual robots of a match. Each has a world of its own, in which copies stand for the others.
/// The shooter's world decides what a shot hits; the robot that was hit decides what that costs.
/// </summary>
public sealed class FloorModule : RobotModule, IFloor
{
    /// <summary>
    /// States go out on every third frame, which makes 20 a second at 60 frames a second. The
    /// copies are stepped in each frame all the same.
    /// </summary>
    const int FramesPerState = 3;

    /// <summary>
    /// By the sender's peer number, not its player id.
    /// </summary>
    readonly Dictionary<int, OtherRobot> others = [];

    /// <summary>Each sender's player id, as the host has given it, and the least seconds between two of its skills.</summary>
    readonly Dictionary<int, (int ID, float SkillPause)> players = [];

    /// <summary>Senders whose bad message has been logged.</summary>
    readonly HashSet<int> faulty = [];
    /// <summary>
    /// Null outside a room, which makes Tell do nothing.
    /// </summary>
    IFloor.Tell? tell;
    int peer;
    byte sequence;

    /// <summary>The copies of the other robots.</summary>
    public IEnumerable<SimulatedRobot> Others => others.Values.Select(static other => other.Robot);

    MatchModule Match => field ??= Get<MatchModule>();

    internal override void OnCreate()
    {
        Match.Left += RemoveAll;
        Get<VisionModule>().Collecting += things =>
        {
            foreach (var other in others.Values) things.Add(other.Thing);
        };
    }

    internal override void OnBodyCreated() => Body.Shot += _ => Tell(new(FloorMessageKind.Shot) { Gun = Gun });

    internal override void OnLateUpdate()
    {
        if (!Match.TakesPart) return;
        var view = Get<VisionModule>().View;
        foreach (var other in others.Values) other.Step(view);
        if (Scene.Frame % FramesPerState != 0) return;
        Tell(new(FloorMessageKind.State)
        {
            Sequence = ++sequence,
            PlayerID = Match.PlayerID,
            IsRed = Body.Model.Paint == RobotPaint.Red,
            Light = Body.Model.Lights.All[0].Color,
            Pose = RobotPose.Of(Body),
        });
    }

    /// <summary>Shows a skill's beam in every world, and hands the skill to the robot that it has reached here, if any.</summary>
    internal void TellBeam(int skill, SimulatedRobot? reached)
    {
        // If the beam reached nothing, reached is null and equals no copy's robot, so the target
        // becomes Nobody; the message still goes out, for the others to show the beam.
        int target = others.Values.FirstOrDefault(other => other.Robot == reached)?.Peer ?? FloorMessage.Nobody;
        Tell(new(FloorMessageKind.SkillBeam) { Skill = skill, Target = target });
    }

    ZylGunType Gun => Body.Gun.GetValueOrDefault();

    void Tell(in FloorMessage message)
    {
        // The flag is false for states alone: the next one replaces a lost one three frames later,
        // while a shot, hit or beam is told once. The bytes lie on the stack and hold only during
        // the call.
        if (Match.TakesPart) tell?.Invoke(message.Write(stackalloc byte[IFloor.LongestMessage]), message.Kind != FloorMessageKind.State);
    }

    void IFloor.Enter(int peer, IFloor.Tell tell)
    {
        this.peer = peer;
        this.tell = tell;
    }

    /// <summary>
    /// Has to come before the sender's first state, since ClaimsAnotherID turns down states of a
    /// sender that has no entry here.
    /// </summary>
    void IFloor.Introduce(int sender, int playerID, float skillPause) => players[sender] = (playerID, skillPause);

    void IFloor.Hear(int sender, ReadOnlySpan<byte> bytes)
    {
        if (!Match.TakesPart) return;
        if (FloorMessage.Read(bytes) is not { } message || ClaimsAnotherID(sender, message))
        {
            // Add is true only the first time, so a sender that keeps sending bad messages fills
            // one line of the log, not one for each message.
            if (faulty.Add(sender)) Debuger.LogWarning($"The robot of peer {sender} sends bad messages; they are dropped");
        }
        else if (others.TryGetValue(sender, out var other))
        {
            Receive(other, message);
        }
        else if (message.Kind == FloorMessageKind.State)
        {
            // Only a state can create a copy, as it alone has a pose and colour to show. Other
            // kinds from a sender without a copy are dropped without a warning.
            Add(sender).Follow(message);
        }
    }

    void IFloor.Gone(int sender)
    {
        if (others.Remove(sender, out var other)) other.Remove();
    }

    void IFloor.Leave()
    {
        // Goes first, so that nothing more is sent while Match.Leave ends the match. If the robot
        // still takes part, that call also removes the copies, through the Left event.
        tell = null;
        players.Clear();
        faulty.Clear();
        Match.Leave();
    }

    bool ClaimsAnotherID(int sender, in FloorMessage message) =>
        message.Kind == FloorMessageKind.State && !(players.TryGetValue(sender, out var player) && player.ID == message.PlayerID);

    void Receive(OtherRobot from, in FloorMessage message)
    {
        switch (message.Kind)
        {
            case FloorMessageKind.State: from.Follow(message); break;
            case FloorMessageKind.Shot: from.Shoot(message.Gun); break;
            // A hit on another peer matches no case and is ignored here.
            case FloorMessageKind.Hit when message.Target == peer: Feel(from, message.Gun, message.Plate); break;
            case FloorMessageKind.SkillBeam:
                from.Robot.InfraredRay.Show();
                if (message.Target == peer) Suffer(from, message.Skill);
                break;
        }
    }

    void Feel(OtherRobot from, ZylGunType gun, int plate) => from.Hit(Match.SecondsPerShot, () =>
    {
        // Set before the body feels the hit, because the copy is handed over as the attacker and
        // should hold the gun that fired.
        from.Robot.Gun = gun;
        Body.Feel(new(plate, VirtualBullet.Speed, from.Robot, ZylArmorUnderAttackType.Bullet));
    });

    void Suffer(OtherRobot from, int skill)
    {
        // The longer pause counts: with 10 s by the rules and 15 s from the host, it is 15. The
        // entry in players exists, since a copy is created only after its sender's id was found
        // there.
        float pause = Math.Max(Get<RulesModule>().Skill(skill).CoolDownSeconds, players[from.Peer].SkillPause);
        from.Beam(pause, () => Get<SkillsModule>().Suffer(skill, from.PlayerID));
    }

    OtherRobot Add(int sender)
    {
        var other = others[sender] = new(sender, Scene.Root);
        other.Robot.Struck += hit =>
        {
            // Only bullets are told from here; a beam's target is told by TellBeam. The hit costs
            // the copy nothing in this module: the peer that owns the robot gets the plate and gun
            // and works that out.
            if (hit.Kind == ZylArmorUnderAttackType.Bullet)
                Tell(new(FloorMessageKind.Hit) { Gun = Gun, Plate = hit.Plate, Target = sender });
        };
        return other;
    }

    void RemoveAll()
    {
        foreach (var other in others.Values) other.Remove();
        others.Clear();
    }
}
