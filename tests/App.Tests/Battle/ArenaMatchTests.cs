/*
 * Plays Arena matches between several applications on one network in memory and checks what the
 * players' screens and robots were told. The tests seat the players with ToRoom, where P0 is the
 * host, send any settings while all are still in the room, and then start play. From there Suffer,
 * See and Push feed in what robots report, and Seconds or Until let the frames run that carry it
 * to the others. Said and Told hand over only what has come since they were last asked for the
 * same event or key, so reading also clears, and the order of the checks matters.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Battle;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.SystemBattle;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Battle;

/// <summary>Arena matches, with hits and markers as robots report them.</summary>
public class ArenaMatchTests : BattleTest
{
    /// <summary>
    /// Cuts from the first opening bracket to the first closing one, so it suits a flat list only:
    /// {"a":[1,2]} gives 1,2.
    /// </summary>
    static string List(string json) => json[(json.IndexOf('[') + 1)..json.IndexOf(']')];

    /// <summary>
    /// Takes the newest rank update, drops its first word and lists the rest in the order sent, as
    /// in "P2 10, P0 0". It fails when no update has come since the last reading.
    /// </summary>
    static string Ranking(Contestant player)
    {
        string[] last = player.Said(EventID_UpdateRankUI)[^1].Split(' ', 2);
        return string.Join(", ", TaggedFieldText.Read<ArenaRank>(int.MaxValue, last[1]).Select(rank => $"{rank.Name} {rank.Score}"));
    }

    [Fact]
    public void Every_robot_is_told_the_hosts_rules_and_stays_locked_outside_play()
    {
        const string Rules = "14,1001,0,1002,1,1003,180000,1004,1200,1005,100,1006,2,1007,6,1008,130,1009,3000,1010,1000,";
        ToRoom(3);
        // Changes the rule in P2's own application only. The tables expected below are the same
        // for all players, so this value must not reach a robot.
        P[2].In(() => GameRules.Match.Hit.Value = 1);
        P.ForEach(player => player.Ready());
        Until(() => P[1].Said(EventID_JudgeStateChange).Contains("4"), seconds: 10);
        // Ending a pause before play has begun must not unlock the robot.
        P[1].Send(EventID_UI2Pause, false);
        Assert.True(P[1].Control.ControlLock);
        Until(() => P.TrueForAll(player => player.Plays), seconds: 6);

        foreach (var (id, player) in P.Index())
        {
            string[] tables = [.. player.Told(ZylVyrmekSystemGameConfigList).Select(List)];
            // The last two tables differ in the values after 1030, 1032 and 1033, which turn from
            // 0 to 1.
            Assert.StartsWith(Rules + "1030,0,1031,0,1032,0,1033,0,5,1501,1500,1502,2500,", tables[^2]);
            Assert.StartsWith(Rules + "1030,1,1031,0,1032,1,1033,1,5,1501,1500,1502,2500,", tables[^1]);
            // The leading 3 is followed by one group of four numbers for each of the players 0, 1
            // and 2.
            Assert.Equal(["3,0,2,1101,1102,1,2,1101,1102,2,2,1101,1102"], player.Told(ZylVyrmekSystemCarAndSkillID).Select(List));
            Assert.Contains($"\"numberOfTeams\":16,\"playerID\":{id}", Assert.Single(player.Told(ZylVyrmekSystemGameRoleConfig)));
            Assert.Single(player.Told(ZylVyrmekSystemGameStart));
            Assert.Equal([4, 6, 9],
                player.Told(ZylVyrmekSystemAppStatus).TakeLast(3).Select(json => (int)JObject.Parse(json)["currentPage"]!));
            Assert.Equal((false, false), (player.Control.ControlLock, player.Control.GunLock));
        }

        P[1].Send(EventID_UI2Pause, true);
        Seconds(0.5f);
        Assert.True(P[1].Control.ControlLock);
        // A paused robot is locked but can still be hit: the fall from 1200 to 1100 brings P2 its
        // 10 points.
        P[1].Suffer(attacker: 2, health: 1100);
        Seconds(0.5f);
        Assert.Equal("P2 10, P0 0, P1 0", Ranking(P[0]));
        P[1].Send(EventID_UI2Pause, false);
        Assert.False(P[1].Control.ControlLock);

        P[1].Leave();
        Seconds(0.5f);
        Assert.Equal(["""{"value":0}"""], P[1].Told(ZylVyrmekSystemGameEnd));
        Assert.True(P[1].Control.GunLock);
        Assert.Equal("P2 10, P0 0", Ranking(P[2]));
    }

    [Fact]
    public void All_get_the_same_table_on_a_bad_line_and_the_next_match_has_its_own()
    {
        Testbed.Network.Delay = (0.03, 0.07);
        Testbed.Network.Loss = 0.05;
        ToRoom(3);
        SetRoom(minutes: 1);
        ToPlay();
        // The damage is reported as -100, yet the final table credits P1 with 100, which is what
        // P2's health fell by.
        P[2].Suffer(attacker: 1, health: 1100, damage: -100);
        for (int hit = 1; hit <= 3; hit++) P[0].Suffer(attacker: 2, health: 1200 - 100 * hit);
        // A hit by oneself and one by an unknown attacker lower the health but bring nobody
        // points.
        P[0].Suffer(attacker: 0, health: 800);
        P[0].Suffer(attacker: -1, health: 700);
        for (int hit = 1; hit <= 12; hit++) P[1].Suffer(attacker: 0, health: 1200 - 100 * hit);
        Seconds(1.5f);
        // P0 has 12 hits at 10 and a knockout at 100, which is 220. P2 has three hits, 30. P1 has
        // one hit less 50 for its own knockout, -40.
        Assert.All(P, player => Assert.Equal("P0 220, P2 30, P1 -40", Ranking(player)));
        Assert.All(P, player => Assert.StartsWith("Kill P0 ", Assert.Single(player.Said(EventID_PublicScreenInfo))));
        Assert.Single(P[0].Said(EventID_KillUI));

        // P1 went down 1.5 s ago, so this sighting falls within the count to 3 and revives nobody.
        // The second, at about 4 s, does.
        P[1].See((int)EMakerId.EMakerId_Reviver);
        Seconds(2.5f);
        Assert.Equal(["0 3", "1 3", "2 3", "3 3"], P[1].Said(EventID_BadInjuredCD));
        Assert.Empty(P[1].Said(EventID_RobotRevive));
        P[1].See((int)EMakerId.EMakerId_Reviver);
        Seconds(1);
        Assert.Single(P[1].Said(EventID_RobotRevive));
        Assert.Equal(1200, P[2].Manager.Judge!.GetPlayer<BattlePlayer>(1)!.HP);

        P[2].App.Headless.Tap(Key.Escape);
        Assert.True(P[2].Shows("battle_play_quit_desc"));
        Until(() => P[0].Manager.Judge!.IsOver, seconds: 60);
        // Comes after the host's judge has closed the match: the table below shows HP=0 for P0,
        // but no death for it and no further damage or points for P1.
        P[0].Suffer(attacker: 1, health: 0, damage: 700);
        Until(() => P[1].Manager.Judge!.IsOver, seconds: 1);
        // The end of the match must also take away the question whether to quit that P2 still has
        // open.
        Until(() => !P[2].Shows("battle_play_quit_desc"), seconds: 0.3);
        P[1].Send(EventID_UI2Pause, false);
        Assert.True(P[1].Control.ControlLock);
        Until(() => P.TrueForAll(player => player.Results.Count == 1), seconds: 5);
        Assert.Equal([["1"], ["3"], ["2"]], P.Select(player => player.Said(EventID_ShowFinalRankUI)));
        Assert.All(P, player => Assert.Equal("""
            0
            0 TeamID=0 AvatarID=3 ColorID=0 Name=P0 HP=0 DamageDone=1200 Kill=1 Death=0 Score=220 Rank=1
            1 TeamID=1 AvatarID=4 ColorID=1 Name=P1 HP=1200 DamageDone=100 Kill=0 Death=1 Score=-40 Rank=3
            2 TeamID=2 AvatarID=5 ColorID=2 Name=P2 HP=1100 DamageDone=300 Kill=0 Death=0 Score=30 Rank=2
            """, player.Results[0]));

        Seconds(1);
        Assert.All(P, player => Assert.Equal((State.Room, false), (player.State, player.Seat!.IsReady)));
        // A new hit score for the second match. P1's single hit then gives 7, and its knockout
        // from the first match is gone.
        P[0].Send(BattleParamEventID.UI2SyncBattleParamData, P[0].In(() => new BattleParamEntity { HitScore = 7 }.GetSeriData()));
        ToPlay();
        P[0].Suffer(attacker: 1, health: 1100);
        Until(() => P.TrueForAll(player => player.Results.Count == 2), seconds: 65);
        Assert.Contains("Name=P1 HP=1200 DamageDone=100 Kill=0 Death=0 Score=7 Rank=1", P[2].Results[1]);
        Assert.Single(P.Select(player => player.Results[1]).Distinct());
    }

    [Fact]
    public void A_random_skill_is_held_until_it_is_launched_and_comes_again_after_its_cool_down()
    {
        const int Marker = (int)EMakerId.EmakerId_RandSkill;
        ToRoom(2);
        // With these three turned off the draw has one outcome left, so the test can expect 1104
        // and 1504.
        var onlySpeed = P[0].In(() => new BattleParamEntity { VertigoEnable = 0, BlindnessEnable = 0, InvincibleEnable = 0 });
        P[0].Send(BattleParamEventID.UI2SyncBattleParamData, onlySpeed.GetSeriData());
        ToPlay();
        P[1].Send(EventID_SendRandomSkill);
        // The calls run from left to right. The launch asked for above did nothing, as no skill
        // was held; the first sighting gives one, and the second gives none while that one is
        // held.
        Assert.Equal((0, 1, 0), (Launches(), PickUps(), PickUps()));
        Assert.StartsWith("GetSkillC P1 ", Assert.Single(P[0].Said(EventID_PublicScreenInfo)));

        // Asked for twice, launched once. The sighting 2.5 s later still finds the cool-down
        // running.
        P[1].Send(EventID_SendRandomSkill);
        P[1].Send(EventID_SendRandomSkill);
        Seconds(2.5f);
        Assert.Equal((1, 0), (Launches(), PickUps()));
        Seconds(1);
        Assert.Equal(["1504 True 1 1 1", "1504 False 1 1 1"], P[0].Said(EventID_RobotBuff));

        P[1].Robot.Push(ZylVyrmekSystemBuffs, """{"Buffs":[{"buffID":1502,"fromPlayer":0,"fromSkill":1101}]}""");
        Seconds(0.5f);
        Assert.Equal(["1502 True 1 1 0"], P[0].Said(EventID_RobotBuff));
        Assert.Equal(["True"], P[1].Said(CommonEventID.Event_RobotInterference));
        // Nothing is picked up while the robot reports the buff from P0; as soon as its list is
        // empty, a sighting counts again.
        Assert.Equal(0, PickUps());
        P[1].Robot.Push(ZylVyrmekSystemBuffs, """{"Buffs":[]}""");
        Assert.Equal(1, PickUps());

        int Launches() => P[1].Told(ZylVyrmekSystemLaunchMultiPlayerSkill).Count(value => value.Contains("1104"));

        // Shows the marker anew on each call, so it acts as well as counts. The 0.2 s let the
        // answer arrive.
        int PickUps()
        {
            P[1].See(Marker);
            Seconds(0.2f);
            return P[1].Said(EventID_GetRandomSkillUI).Length;
        }
    }

    [Fact]
    public void A_revived_robot_is_safe_for_the_time_that_the_host_has_set()
    {
        ToRoom(2);
        P[0].Send(BattleParamEventID.UI2SyncBattleParamData, P[0].In(() => new BattleParamEntity { ReviveGodTime = 7 }.GetSeriData()));
        ToPlay();
        P[1].Suffer(attacker: 0, health: 0);
        Seconds(3.5f);
        // Read only to clear it, so that the check below sees just the tables sent for the
        // revival.
        P[1].Told(ZylVyrmekSystemGameConfigList);
        P[1].See((int)EMakerId.EMakerId_Reviver);
        Seconds(0.5f);
        // The 7 s go out as 7000, and a second table then puts 3000 back.
        Assert.Collection(P[1].Told(ZylVyrmekSystemGameConfigList),
            table => Assert.Contains(",1503,7000,", table), table => Assert.Contains(",1503,3000,", table));
    }

    [Fact]
    public void Aiming_by_hand_without_a_pause_ends_the_robots_own_aiming()
    {
        ToRoom(1);
        ToPlay();
        P[0].Send(EventID_UI2RobotAutoAimed, true);
        // Clears what switching the aiming on has said, or the first turn would seem to end it.
        P[0].Said(EventID_MarkerEnable);
        // Two turns in a row are needed. The 0 breaks the first run, the fourth entry completes
        // the second, and after that there is nothing left to end.
        foreach (var (turn, ends) in new[] { (0.6f, false), (0, false), (0.6f, false), (0.6f, true), (0.6f, false), (0.6f, false) })
        {
            P[0].Send(EventID_UI2Control, false, 0f, 0f, 0f, turn, false, (byte)1);
            Assert.Equal(ends, P[0].Said(EventID_MarkerEnable) is not []);
        }
    }

    [Fact]
    public void A_robot_has_ten_seconds_to_come_back_and_only_while_the_match_runs()
    {
        ToRoom(4);
        SetRoom(minutes: 1);
        ToPlay();
        // P3's robot says that its game no longer runs, so P3 ends in the lobby although its link
        // returns in time, like P1's.
        P[3].Robot.Push(ZylVyrmekSystemIsGameRunning, """{"value":false}""");
        foreach (var player in P.Skip(1)) player.Robot.Drop();
        Seconds(8);
        Assert.All(P.Skip(1), player => Assert.True(player.Shows("battle_loseconnect")));
        P[1].Robot.Restore();
        P[3].Robot.Restore();
        // Makes 11 s since the drop, just past the ten that P2 had.
        Seconds(3);
        Assert.True(P[0].Plays && P[1].Plays && !P[1].Control.ControlLock);
        Assert.Empty(P[1].Prompts);
        Assert.Equal((State.Lobby, State.Lobby), (P[2].State, P[3].State));
        Assert.True(P[2].Shows("battle_checkconnect") && !P[2].Shows("battle_loseconnect"));
        Assert.True(P[3].Shows("battle_check_robot_status"));

        Until(() => P[0].Manager.Judge!.IsOver, seconds: 60);
        P[1].Robot.Drop();
        // Longer than the ten seconds, but with the match over it costs P1 nothing.
        Seconds(12);
        Assert.Equal(State.Room, P[1].State);
    }

    /// <param name="seconds">After the match began to load.</param>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(3)]
    [InlineData(7.5f)]
    public void A_link_that_is_lost_for_a_moment_while_a_match_loads_costs_nothing(float seconds)
    {
        ToRoom(2);
        P.ForEach(player => player.Ready());
        Until(() => P[1].Player is not null, seconds: 6);
        Seconds(seconds);
        P[1].Robot.Drop();
        Seconds(1);
        // A prompt of another kind, opened during the loss. The link's return must close its own
        // prompt and leave this one.
        P[1].In(() => InfoShow.ShowPrompt("Mine"));
        P[1].Robot.Restore();
        Until(() => P.TrueForAll(player => player.Plays), seconds: 20);
        Seconds(1);
        Assert.Equal((1, false), (P[1].Told(ZylVyrmekSystemGameStart).Length, P[1].Shows("battle_loseconnect")));
        Assert.Contains("Mine", P[1].Prompts);

        // Far above the 1200 that a robot starts with, and written with an exponent. It must
        // neither get a message dropped nor spoil the score of the next hit.
        P[1].Robot.Push(ZylVyrmekSystemTotalHP, """{"value":1e9}""");
        P[0].Suffer(attacker: 1, health: 1100);
        Seconds(0.5f);
        Assert.Equal("P1 10, P0 0", Ranking(P[0]));
        Assert.DoesNotContain(P[0].App.Log, line => line.Contains("dropped a message"));
    }
}
