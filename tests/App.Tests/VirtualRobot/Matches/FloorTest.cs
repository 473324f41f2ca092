using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace App.Tests.Virtual;

/// <summary>Virtual robots in one match, on a floor that delivers each message a frame later. Peers and ids differ on purpose.</summary>
public abstract class FloorTest : IDisposable
{
    protected const int FirstPeer = 20;

    /// <summary>Four buffs and the skills that give them, with a cool-down of half a second.</summary>
    const string Skills = "4,1501,1500,1502,2500,1503,3000,1504,3000,4,1101,500,1,1502,1102,500,1,1501,1103,500,1,1503,1104,500,1,1504,";

    readonly Testbed testbed = new();
    readonly Queue<(int Sender, byte[] Bytes)> underWay = [];

    protected List<Duellist> R { get; } = [];

    public void Dispose() => testbed.Dispose();

    protected void Begin(int count, ZylAppPage page = ZylAppPage.MultiPlayerPlayingArena, params int[] ids)
    {
        for (int i = 0; i < count; i++) R.Add(new(testbed.Add().Start(Wired.BareWithRobot)));
        Seconds(1);
        foreach (var (i, robot) in R.Index())
        {
            robot.Floor.Enter(FirstPeer + i, (message, _) => underWay.Enqueue((i, message.ToArray())));
            for (int other = 0; other < count; other++)
                robot.Floor.Introduce(FirstPeer + other, ids is [] ? other : ids[other], skillPause: 0);
            robot.Control.SendCurrState(page, ZylAppScene.Gaming);
            robot.Control.ControlLock = false;
            robot.Control.GunLock = false;
            robot.Control.SetUpMarkers(MarkerLayout.Arena);
            robot.Control.SendBattleBegin(page == ZylAppPage.MultiPlayerPlayingTeam ? 2 : 16, ids is [] ? i : ids[i]);
        }
        SetRules();
    }

    /// <summary>Two robots on free floor; the first looks at the middle of the second, which faces it from 3 m.</summary>
    protected void Duel()
    {
        Begin(2);
        R[0].Stand(-1.5f, -4.8f, 90);
        R[1].Stand(1.5f, -4.8f, -90);
        AimAtTheOther();
    }

    protected void AimAtTheOther(float height = 0.2f)
    {
        Seconds(0.5f);
        R[0].AimAt(R[1].Place with { Y = height });
        Seconds(0.1f);
    }

    /// <summary>Gives every robot the rules of play, with these changes.</summary>
    protected void SetRules(params (int Rule, int Value)[] changes)
    {
        Dictionary<int, int> rules = new()
        {
            [1002] = 1,
            [1004] = 1200,
            [1005] = 100,
            [1006] = 2,
            [1007] = 6,
            [1030] = 1,
            [1031] = 0,
            [1032] = 1,
            [1033] = 1,
        };
        foreach (var (rule, value) in changes) rules[rule] = value;
        string table = $"{rules.Count},{string.Concat(rules.Select(rule => $"{rule.Key},{rule.Value},"))}{Skills}";
        foreach (var robot in R) robot.Control.SendJudgeConfiguration(table);
        Seconds(0.2f);
        foreach (var robot in R) robot.Reports();
    }

    protected void Seconds(float seconds, Action? eachFrame = null)
    {
        for (int frame = 0; frame < MathF.Round(seconds * 60); frame++)
        {
            eachFrame?.Invoke();
            R[0].App.Headless.Run();
            while (underWay.TryDequeue(out var message))
            {
                for (int i = 0; i < R.Count; i++)
                    if (i != message.Sender) R[i].Floor.Hear(FirstPeer + message.Sender, message.Bytes);
            }
        }
    }

    /// <summary>Taps the trigger, and waits until the shot has done all that it does.</summary>
    protected void Shoot(Duellist shooter)
    {
        shooter.Control.SendFire(1);
        shooter.Control.SendFire(0);
        Seconds(0.4f);
    }

    /// <summary>Metres a second that a full stick gives, on a free stretch.</summary>
    protected float TopSpeed(Duellist robot)
    {
        robot.Stand(-3.4f, -4.8f, 90);
        Seconds(1.5f, () => robot.Control.SendPose(1, 0, 0, 0, true, false));
        return robot.Body.Speed.X;
    }

    /// <summary>Shots that leave while the trigger is worked.</summary>
    protected int Shots(Duellist robot, float seconds, bool taps = false)
    {
        int shots = 0, frame = 0;
        void Count(Engine.Node muzzle) => shots++;
        robot.Body.Shot += Count;
        Seconds(seconds, () => robot.Control.SendFire(taps && frame++ % 2 == 1 ? 0 : 1));
        robot.Control.SendFire(0);
        robot.Body.Shot -= Count;
        return shots;
    }
}
