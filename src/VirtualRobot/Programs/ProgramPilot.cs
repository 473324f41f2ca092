using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylLEDDeviceIDMask;

namespace Wheelhouse.Virtual;

/// <summary>Carries out a program's orders. Disposing it leaves the robot standing, with lights and mode as they were.</summary>
sealed class ProgramPilot : IDisposable
{
    /// <summary>Which part the other turns with. The numbers are those that the robot reports.</summary>
    enum Leader { Nobody, Gimbal, Chassis }

    /// <summary>The head turns at so many times the angle that is left, a second, up to a top speed in degrees a second.</summary>
    const float HeadGain = 15, HeadSpeed = 180, HeadTolerance = 0.05f;

    /// <summary>A turn of the head ends after this time even if it can't get there.</summary>
    const float HeadSeconds = 4;

    const ushort BlinkMilliseconds = 600;

    /// <summary>How long a program's last light or speed is to be seen, also when nothing follows it.</summary>
    const float SeenSeconds = 1;

    readonly RobotCore robot;
    readonly ProgramSenses senses;
    readonly bool obeysSwitches;
    readonly SimulatedRobot body;
    readonly SteeringModule steering;
    readonly string? modeBefore;
    Action? restoreLights;

    /// <summary>The call that waits; one step a frame.</summary>
    IEnumerator<Wait>? waiting;
    PositionMove? lastMove;
    Leader leader;

    /// <summary>Forward, to the right and turning, as the program asked for them.</summary>
    Vector3 rolling;

    /// <summary>The head's angle against the chassis, which it keeps while the chassis leads.</summary>
    float heldYaw;
    double seenUntil;

    /// <param name="obeysSwitches">Whether the application's switches for moving and firing hold for this program, too.</param>
    public ProgramPilot(RobotCore robot, ProgramSenses senses, bool obeysSwitches)
    {
        (this.robot, this.senses, this.obeysSwitches) = (robot, senses, obeysSwitches);
        (body, steering) = (robot.World.Body, robot.Get<SteeringModule>());
        modeBefore = robot.Keys[ZylKeys.ZylVyrmekChassisMode];
        Lead(Leader.Chassis);
    }

    public bool IsWaiting => waiting is not null;

    /// <summary>Whether the last light or speed hasn't been seen for long enough.</summary>
    public bool IsShowing => Time < seenUntil;

    /// <summary>Whether the last move reached its goal; null after any other call.</summary>
    public bool? Result { get; private set; }

    double Time => robot.World.Scene.Time;
    bool MayMove => Allows(steering.Interlock) && !steering.AreSticksMoved;

    public void Obey(ProgramOrder order)
    {
        Result = null;
        switch (order.Call.Name)
        {
            case "drive": waiting = Drive(order.Number(0), order.Number(1), order.Number(2)); break;
            case "turn": waiting = Move(new(body, lastMove, 0, 0, order.Number(0), 0.5f, order.Number(1))); break;
            case "roll":
                rolling = new(order.Number(0), order.Number(1), order.Number(2));
                seenUntil = Time + SeenSeconds;
                break;
            case "halt": rolling = default; break;
            case "lead": Lead(Enum.Parse<Leader>(order.Word(0), ignoreCase: true)); break;
            case "look": waiting = Look(order.Number(0), order.Number(1)); break;
            case "look_at": waiting = TurnHead(() => AnglesTo(order.Place(0))); break;
            case "fire": waiting = Fire((int)order.Number(0)); break;
            case "lights":
                Shine(new((byte)order.Number(0), (byte)order.Number(1), (byte)order.Number(2)), order.Word(3), order.Flag(4));
                seenUntil = Time + SeenSeconds;
                break;
            case "sound": Speaker.Play(RobotCall.Sounds.First(sound => sound.Name == order.Word(0)).Recipe); break;
            case "note":
                Speaker.Play("piano", semitones: MathF.Round(order.Number(0)));
                waiting = Until(senses.ReadAt + order.Number(1));
                break;
            case "wait": waiting = Until(senses.ReadAt + order.Number(0)); break;
            case "people": senses.LookForPeople(); break;
        }
    }

    public void Step()
    {
        if (MayMove) Roll();
        else heldYaw = body.Attitude.YawOpposite;
        if (waiting?.MoveNext() == false) waiting = null;
    }

    public void Dispose()
    {
        restoreLights?.Invoke();
        robot.Keys[ZylKeys.ZylVyrmekChassisMode] = modeBefore;
    }

    SpeakerModule Speaker => robot.Get<SpeakerModule>();

    bool Allows(Interlock interlock) => !(obeysSwitches ? interlock.IsBlocked : interlock.BlocksPrograms);

    void Lead(Leader who)
    {
        leader = who;
        heldYaw = body.Attitude.YawOpposite;
        robot.Keys[ZylKeys.ZylVyrmekChassisMode] = $$"""{"current_mode":{{(int)who}}}""";
    }

    /// <summary>
    /// Drives the wheels as the program wants, also at rest: else the cockpit's centred sticks would turn the chassis after the head.
    /// </summary>
    void Roll()
    {
        var speed = steering.Limit(new(rolling.X, rolling.Y));
        if (leader == Leader.Gimbal) steering.DriveByHead(speed.X, speed.Y);
        else steering.Drive(speed.X, speed.Y, rolling.Z);
        steering.Aim(0, leader switch
        {
            Leader.Gimbal => rolling.Z,
            Leader.Chassis => rolling.Z + HeadGain * (heldYaw - body.Attitude.YawOpposite),
            _ => 0,
        });
    }

    IEnumerator<Wait> Drive(float metres, float speed, float direction)
    {
        var (right, forward) = MathF.SinCos(float.DegreesToRadians(direction));
        float allowed = steering.Limit(new Vector2(forward, right) * speed * Math.Sign(metres)).Length();
        return Move(new(body, lastMove, forward * metres, right * metres, 0, allowed, 90));
    }

    /// <summary>A move waits while a stick is moved, and fails when it is blocked.</summary>
    IEnumerator<Wait> Move(PositionMove move)
    {
        lastMove = move;
        rolling = default;
        while (true)
        {
            if (!steering.AreSticksMoved) move.Step(MayMove ? steering : null);
            if (MayMove && leader == Leader.Nobody) steering.Aim(0, 0);
            if (move.Status != ZylTaskStatus.Runing) break;
            yield return Wait.Frame;
        }
        Result = move.Status == ZylTaskStatus.Success;
    }

    /// <summary>Unless the chassis leads, the goal is a direction in the arena, since the chassis may turn meanwhile.</summary>
    IEnumerator<Wait> Look(float yaw, float pitch)
    {
        float left = yaw - body.Attitude.YawOpposite, direction = body.Attitude.Yaw;
        return TurnHead(() =>
        {
            var now = body.Attitude;
            left = leader == Leader.Chassis ? yaw - now.YawOpposite : left - MathF.IEEERemainder(now.Yaw - direction, 360);
            direction = now.Yaw;
            return new(left, pitch - now.Pitch);
        });
    }

    /// <param name="missing">Degrees to the right and up that the head has yet to turn.</param>
    IEnumerator<Wait> TurnHead(Func<Vector2> missing)
    {
        Vector2? before = null;
        double end = Time + HeadSeconds;
        while (Time < end)
        {
            var angles = missing();
            if (angles.Length() <= HeadTolerance) break;
            // Against a chassis that follows it the head stands still
            var now = new Vector2(leader == Leader.Gimbal ? body.Attitude.Yaw : body.Attitude.YawOpposite, body.Attitude.Pitch);
            if (before is { } last && Vector2.Distance(now, last) < 1e-3f) break;   // at its stop, or held
            before = now;
            var speed = Vector2.Clamp(angles * HeadGain, new(-HeadSpeed), new(HeadSpeed));
            if (MayMove) steering.Aim(speed.Y, speed.X + (leader == Leader.Chassis ? rolling.Z : 0));
            yield return Wait.Frame;
        }
        heldYaw = body.Attitude.YawOpposite;
        if (MayMove) Roll();
    }

    /// <summary>The beam hits what the picture's middle shows; a bead leaves the barrel and falls on its way.</summary>
    Vector2 AnglesTo(Vector3 target)
    {
        if (body.Gun == ZylGunType.Infrared) return robot.Get<VisionModule>().View.AnglesTo(target);
        var way = target - body.Muzzle.WorldPosition;
        float distance = new Vector2(way.X, way.Z).Length(), seconds = way.Length() / VirtualBullet.Speed;
        float drop = Physics.Gravity * seconds * (seconds + Scene.FrameSeconds) / 2;
        var angles = Vector2.RadiansToDegrees(new(MathF.Atan2(way.X, way.Z), MathF.Atan2(way.Y + drop, distance)));
        return new(MathF.IEEERemainder(angles.X - body.Attitude.Yaw, 360), angles.Y - body.Attitude.Pitch);
    }

    /// <summary>Fires some shots. As with a held trigger, one that is blocked is lost and takes its time all the same.</summary>
    IEnumerator<Wait> Fire(int shots)
    {
        for (int i = 0; i < shots; i++)
        {
            while (body.Jammed) yield return Wait.Frame;   // a match's shot rate
            if (Allows(robot.Get<BlasterModule>().Interlock)) body.FireOnce();
            for (int frame = 0; frame < SimulatedRobot.FramesPerShot; frame++) yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Until(double time)
    {
        while (Time < time - Scene.FrameSeconds / 2) yield return Wait.Frame;
    }

    void Shine(Color color, string where, bool blink)
    {
        restoreLights ??= body.SaveLights();
        var lights = where switch
        {
            "front" => ArmorFront,
            "back" => ArmorBack,
            "left" => ArmorLeft,
            "right" => ArmorRight,
            "head" => HeadLeft | HeadRight,
            _ => All,
        };
        body.Shine(lights, color is { R: 0, G: 0, B: 0 } ? Color.Clear : color, blink ? BlinkMilliseconds : (ushort)0);
    }
}
