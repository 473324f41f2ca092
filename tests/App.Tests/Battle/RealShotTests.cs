/*
 * Checks shooting, scoring, reviving, leaving and players' own programs with two or three whole
 * applications at a time. A test brings its contestants as far as it needs with ToLobby, ToRoom
 * and ToPlay, then places robots, fires, and lets Seconds or Until pass so that the effects can
 * travel between the applications. Results are read from each contestant's own player, robot and
 * recorded events, so a value that reached just some of them would show. Damage and scores add up
 * within a test, so the order of the Hit calls matters.
 */
using App.Tests.Lab;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace App.Tests.Battle;

/// <summary>Whole applications whose robots meet on the room's floor; nothing is pushed.</summary>
public sealed class RealShotTests : BattleTest
{
    static int Score(Contestant player) => ((BattlePlayerArena)player.Player!).Score;

    /// <summary>
    /// Needs three contestants, since 3 - shooter - target is the index of the third: Hit(0, 1,
    /// ...) sends P[2] to the far end, out of the line of fire. Shooter and target stand 1.5 apart,
    /// face to face. A shot is a press and a release with 0.3 s after it, and the last second lets
    /// the final hit reach everybody before the caller compares.
    /// </summary>
    void Hit(int shooter, int target, int times)
    {
        P[shooter].Robot.Body.PlaceAt(new("", -0.5f, -4.8f, 90));
        P[target].Robot.Body.PlaceAt(new("", 1, -4.8f, -90));
        P[3 - shooter - target].Robot.Body.PlaceAt(new("", 0, 4.8f, 0));
        Seconds(0.5f);
        for (int i = 0; i < times; i++)
        {
            P[shooter].Control.SendFire(1);
            P[shooter].Control.SendFire(0);
            Seconds(0.3f);
        }
        Seconds(1);
    }

    [Fact]
    public void Shots_score_on_a_bad_line_a_heart_revives_and_a_leaver_takes_its_robot_along()
    {
        Testbed.Network.Delay = (0.03, 0.07);
        Testbed.Network.Loss = 0.05;
        ToRoom(3);
        ToPlay();
        Assert.All(P, player => Assert.Equal(2, player.Robot.Get<FloorModule>().Others.Count()));
        Hit(1, 2, times: 1);
        Hit(2, 0, times: 3);
        Hit(0, 1, times: 13);
        // P[0] lands 12 hits at 10 points and gets 100 for the kill, which makes 220; the
        // thirteenth shot finds a robot that is already down and adds nothing. P[1] has 10 from
        // its one hit less 50 for going down, and P[2] has three hits.
        Assert.Equal([220, -40, 30], P.Select(Score));

        P[1].Robot.Drop();   // while its down time ends
        Seconds(3);
        P[1].Robot.Restore();
        Seconds(0.5f);
        // Coming back online must not revive: the robot still limps with no HP until it stands at
        // a reviver.
        Assert.Equal((0, true), (P[1].Player!.HP, P[1].Robot.Body.Limps));
        P[1].Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X, ArenaPlan.Revivers[0].Z - 1.2f, 0));
        Until(() => P[1].Player!.HP == 1200, seconds: 2);

        P[2].Leave();
        Seconds(1);
        Assert.Equal([1, 1, 0], P.Select(player => player.Robot.Get<FloorModule>().Others.Count()));
    }

    /// <summary>
    /// The protection set here is 6 s. The first shot falls about 3.5 s after the revival and must
    /// do nothing; the second falls a little over 7 s after it and must cost 100.
    /// </summary>
    [Fact]
    public void A_revived_robot_can_be_hit_again_after_the_time_that_the_host_has_set()
    {
        ToRoom(3);
        P[0].Send(BattleParamEventID.UI2SyncBattleParamData, P[0].In(() => new BattleParamEntity { ReviveGodTime = 6 }.GetSeriData()));
        ToPlay();
        Hit(0, 1, times: 12);
        Seconds(3);
        P[1].Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X, ArenaPlan.Revivers[0].Z - 1.2f, 0));
        Until(() => P[1].Player!.HP == 1200, seconds: 2);
        Seconds(3);
        Hit(0, 1, times: 1);
        Assert.Equal(1200, P[1].Player!.HP);
        Seconds(2);
        Hit(0, 1, times: 1);
        Assert.Equal(1100, P[1].Player!.HP);
    }

    [Fact]
    public void A_robot_that_was_away_when_play_began_plays_and_one_that_stays_away_is_not_left_lying()
    {
        ToRoom(3);
        P.ForEach(player => player.Ready());
        Until(() => P[1].Said(BattleEventID.EventID_JudgeStateChange).Contains($"{(int)BattleJudge.state.Ready}"), seconds: 10);
        Seconds(3);
        // The robot is away while play begins and returns afterwards, so it has to catch up with a
        // match already running before it can shoot and be hit.
        P[1].Robot.Drop();
        Seconds(4);
        P[1].Robot.Restore();
        Seconds(1);
        Hit(1, 2, times: 1);
        Hit(0, 1, times: 1);
        Assert.Equal([1200, 1100, 1100], P.Select(player => player.Player!.HP));

        // Coming back once more doesn't heal it
        P[1].Robot.Drop();
        Seconds(1);
        P[1].Robot.Restore();
        Seconds(1);
        Assert.Equal(1100, P[1].Player!.HP);

        P[1].Robot.Drop();
        // With 1100 HP left, eleven hits bring the absent robot to exactly zero. Its player is
        // then taken to the lobby, where the body must be whole again.
        Hit(0, 1, times: 11);
        Assert.Equal(0, P[1].Robot.Body.Health);
        Until(() => P[1].State == SystemBattle.State.Lobby, seconds: 10);
        Assert.Equal(1, P[1].Robot.Body.Health);
    }

    [Fact]
    public void Another_room_sees_nothing_of_a_match_and_single_player_is_as_before_afterwards()
    {
        ToRoom(2);
        ToLobby(1);
        P[2].Create();
        Seconds(1);
        ToPlay();
        // P[2] has a room of its own, so these two shots pass it by: P[0] scores 12 × 10 + 100 =
        // 220 from the next call alone.
        Hit(0, 2, times: 2);
        Hit(0, 1, times: 12);
        Assert.Equal([220, -50, 0], P.Select(Score));
        Assert.Equal(1200, P[2].Player!.HP);
        Assert.Empty(P[2].Said(BattleEventID.EventID_RobotAttackSuccess));

        // It leaves while its robot is down
        P[1].Leave();
        P[1].Send(BattleEventID.EventID_UI2BackToMenu);
        Seconds(2);
        P[1].Send(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_SinglePlayer);
        Seconds(3);
        var (body, input, shots) = (P[1].Robot.Body, P[1].App.Scene.Input, 0);
        body.Shot += _ => shots++;
        body.PlaceAt(new("", -1.5f, -5, 90));
        input.GamepadFound(0, "Gamepad");
        input.Gamepad(0, PadAxis.RightTrigger, 1);
        input.Gamepad(0, PadAxis.LeftY, 1);
        Seconds(1);
        // The robot started at -1.5, so passing -1 proves that the gamepad drives it as well as
        // fires.
        Assert.True(shots > 0 && body.Node.WorldPosition.X > -1, $"{shots} shots, at {body.Node.WorldPosition}");
    }

    [Fact]
    public void A_players_own_program_obeys_speed_level_shot_rate_and_vertigo()
    {
        ToRoom(2);
        P[0].Send(BattleParamEventID.UI2SyncBattleParamData, P[0].In(() => new BattleParamEntity { GunSpeed = 2 }.GetSeriData()));
        SetRoom(speed: 0);
        ToPlay();
        var body = P[1].Robot.Body;
        int shots = 0;
        body.Shot += _ => shots++;
        P[0].Robot.Body.PlaceAt(new("", -3.5f, -4.8f, 90));
        body.PlaceAt(new("", -2.5f, -4.8f, 90));
        // The program asks for more than the room allows: the speed must stay at 0.8, and four
        // shots in 1.9 s fit two a second, at 0, 0.5, 1 and 1.5 s.
        P[1].In(() => Programs.Install("robot.roll(3)\nrobot.fire(8)\nrobot.wait(100)"));
        Seconds(0.5f);
        P[1].Control.SendCustomSkill();
        Seconds(1.9f);
        Assert.Equal((0.8, 4), (Math.Round(body.Speed.X, 1), shots));

        P[0].Control.SendInfraredRay(1102);
        Seconds(0.1f);
        // Counting restarts once the ray has had time to arrive, so a shot fired before it took
        // effect isn't held against the robot.
        shots = 0;
        Seconds(1.2f);
        Assert.Equal((true, true, 0), (body.Speed.Length() < 0.15f, body.GimbalSpeed.X > 300, shots));
    }

    [Fact]
    public void The_other_player_sees_a_program_drive_and_is_hit_by_its_shots()
    {
        ToRoom(2);
        ToPlay();
        P[0].Robot.Body.PlaceAt(new("", -1, -4.8f, 90));
        P[1].Robot.Body.PlaceAt(new("", 1, -4.8f, -90));
        P[0].In(() => Programs.Install("robot.drive(0.5)\nrobot.fire()"));
        Seconds(0.5f);
        // Each run of the program drives half a metre and fires once, so the second run starts
        // from where the first ended: -1 to -0.5 to 0, with 100 HP less each time.
        foreach (var (place, health) in ((float, int)[])[(-0.5f, 1100), (0, 1000)])   // a room leaves the skill no cool-down
        {
            P[0].Control.SendCustomSkill();
            Seconds(3);
            Assert.Equal(place, P[1].Robot.Get<FloorModule>().Others.Single().Node.WorldPosition.X, 0.05f);
            Assert.Equal(health, P[1].Player!.HP);
        }
    }
}
