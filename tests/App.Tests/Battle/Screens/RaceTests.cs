/*
 * Plays races from the room to the result page and checks ranks, countdown, locks and what the
 * host's judge accepts. A test opens a room, sets the course while still in it, and starts with
 * ToPlay. Progress then comes from really driving (Drive with Racing), from being put before
 * boards (Visit), or from reported markers (See). The judge of P[0] holds the time and progress
 * that count, while guests only send claims. Said gives the events since the last look, so a
 * second look sees only what is new.
 */
using App.Tests.Lab;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace App.Tests.Battle.Screens;

public sealed class RaceTests : ModeTest
{
    /// <summary>
    /// Only of use once the match has made the player, hence after ToPlay or a wait for Player.
    /// </summary>
    static BattlePlayerRace Racer(Contestant player) => (BattlePlayerRace)player.Player!;

    /// <summary>
    /// Expected counts from 1 and the course from 0. Drive calls this at each step, so the goal
    /// moves on as soon as a checkpoint is passed.
    /// </summary>
    static (Contestant, Func<BoardSpot>) Racing(Contestant player) => (player, () => ArenaPlan.Course[Racer(player).Progress.Expected - 1]);

    /// <summary>
    /// In milliseconds, and only on the host, whose manager has the judge.
    /// </summary>
    long Clock => ((BattleJudgeRace)P[0].Manager.Judge!).Time;

    void SetCourse(int checkpoints, int laps)
    {
        P[0].Send(EventID_SetRoomInfo, checkpoints, laps, 2);
        Seconds(0.5f);
    }

    /// <summary>Lets a robot see the boards in turn without driving.</summary>
    void Visit(Contestant player, params int[] numbers)
    {
        foreach (int number in numbers)
        {
            Driver(player).PlaceBefore(ArenaPlan.Course[number - 1]);
            // Time to recognise the board, and enough distance from the one before, as a
            // checkpoint that follows too soon isn't counted.
            Seconds(1);
        }
        // Parks each robot in a spot of its own: P0 at -1, P1 at 0, P2 at 1.
        player.Robot.Body.PlaceAt(new("", P.IndexOf(player) - 1, 4.8f, 0));
    }

    [Fact]
    public void Three_race_to_the_end_of_the_final_countdown()
    {
        Open("Race", players: 3);
        for (int i = 0; i < 3; i++) Use.Click("CheckPoint/ButtonSelect/Less");
        for (int i = 0; i < 2; i++) Use.Click("LAP/ButtonSelect/Less");
        Choose("Speed/ButtonSelect/More");
        // Read on a guest, so the host's choices must have reached it.
        Assert.Equal(["Checkpoints 2", "Laps 1", "Speed Fast"], Rows(P[2].App.Headless, "RoomSettingPanel")[1..4]);
        ToPlay();
        var (started, clock) = (Use.Scene.Time, Clock);
        Assert.All(P, player => Assert.Equal(["P0,0,0,0/P1,0,1,1/P2,0,2,2/"], player.Said(EventID_InitRealTimeRankUI)));

        // The wrong board, the right one from too far, and the trigger
        int shots = 0;
        P[2].Robot.Body.Shot += _ => shots++;
        Driver(P[2]).PlaceBefore(ArenaPlan.Course[1]);
        Until(() => P[2].App.Scene.FindByName("CheckPointBg2") is { Shown: true }, seconds: 1);
        P[2].Robot.Body.PlaceAt(new("", -0.7f, -4.6f, -82));
        Fire(P[2], times: 3);
        // Neither the far board nor the trigger has done anything: no shot, no checkpoint, no fire
        // panel.
        Assert.Equal((0, 0, false), (shots, Racer(P[2]).CurrentCheckPointID, Shown("FirePanel")));
        P[2].Robot.Body.PlaceAt(new("", 0, 5.3f, 0));

        Drive(() => Racer(P[1]).CurrentCheckPointID == 1, seconds: 20, Racing(P[1]));
        Seconds(1);
        // The number after the name is the count of checkpoints. P1 with one goes ahead, and P0
        // and P2 keep their order at none.
        Assert.All(P, player => Assert.Equal(["P1,1,1,1/P0,0,0,0/P2,0,2,2/"], player.Said(EventID_UpdateRealTimeRankUI)));
        Assert.Equal(["P1 P0"], Notices(P[2]).Where(notice => notice.Contains(' ')));
        Assert.Equal(["1 P1 1", "2 P0 0", "3 P2 0"], Rows("RankPanel"));
        Assert.Equal(["", "", "2"], Rows(P[1].App.Headless, "CheckPoints/Row"));

        Drive(() => Racer(P[0]).CurrentCheckPointID == 1, seconds: 20, Racing(P[0]), Racing(P[1]));
        Drive(() => Banner(P[1]) == "1st place", seconds: 20, Racing(P[1]));
        P[1].Robot.Body.PlaceAt(new("", 2, 5.3f, 0));
        Drive(() => Banner(P[0]) == "2nd place", seconds: 10, Racing(P[0]));
        // The judge's clock may differ from the scene's time by 40 milliseconds at most.
        Assert.InRange(Clock - clock - 1000 * (Use.Scene.Time - started), -40, 40);
        Until(() => Banner(P[2]) == "Not finished", seconds: 11);
        // One run of eleven numbers for each player; the second finish must not start it over.
        Assert.All(P, player => Assert.Equal("10 9 8 7 6 5 4 3 2 1 0", string.Join(' ', player.Said(EventID_FinalCountDown))));

        ToResultPage();
        // Both finishers are told 1, whatever their rank, and the one left behind 0.
        Assert.Equal(["1", "1", "0"], P.Select(Result));
        Assert.Matches(@"^P1 1 2 00:\d\d:\d\d;P0 2 2 00:\d\d:\d\d;P2 \* 0 Not finished$",
            string.Join(';', Rows(P[2].App.Headless, "AccountsPanel/PlayersInfo/Players")));
    }

    [Fact]
    public void One_robot_gets_round_all_nine_checkpoints_and_into_the_last_lap()
    {
        Open("Race", players: 1);
        SetCourse(checkpoints: 9, laps: 2);
        ToPlay();
        Assert.Equal("1/2    LAP", Use.Text("LAP/Text"));

        Drive(() => Racer(P[0]).CurrentLap == 2, seconds: 90, Racing(P[0]));

        Seconds(1);
        Assert.Equal(("LAP    2 / 2", "Last lap"), (Use.Text("LAP/Text"), Use.Text("LapHint/Content/Label")));
        Assert.Equal("123456789", string.Concat(Rows("CheckPoints/Row")));
        // The hint is still up one second after the lap began and has to be gone by about 2.1.
        Seconds(1.1f);
        Assert.False(Shown("LapHint"));
    }

    [Fact]
    public void A_finisher_whose_link_comes_back_keeps_its_rank_and_its_room()
    {
        Open("Race", players: 2);
        SetCourse(checkpoints: 2, laps: 1);
        ToPlay();
        Visit(P[0], 1, 2);

        // P0 has already finished, so neither this short break nor the lasting one may cost it the
        // first row.
        P[0].Robot.Drop();
        Seconds(2);
        P[0].Robot.Restore();
        Seconds(0.5f);
        P[0].Robot.Drop();   // for good

        Until(() => Banner(P[1]) == "Not finished", seconds: 10);
        ToResultPage();
        Assert.StartsWith("P0 1 2", Rows("AccountsPanel/PlayersInfo/Players")[0]);
    }

    [Fact]
    public void Leavers_neither_end_a_race_nor_spoil_the_next()
    {
        Open("Race", players: 3);
        SetCourse(checkpoints: 2, laps: 1);
        ToPlay();
        Visit(P[1], 1, 2);
        P[1].Leave();
        Visit(P[2], 1, 2);
        // The winner has left, but its rank stays taken, and P0, who hasn't finished, races on.
        Assert.Equal(("2nd place", true), (Banner(P[2]), P[0].Plays));

        P[0].Leave();
        Seconds(6);
        foreach (var player in P) player.In(InfoShow.ClosePrompt);
        Open("Race");
        SetCourse(checkpoints: 2, laps: 1);
        ToPlay();
        // Empties the record of the first race, so that the count at the end is of the second
        // alone: 10 down to 0 makes eleven.
        P[0].Said(EventID_FinalCountDown);
        Visit(P[0], 1, 2);
        Seconds(10);
        ToResultPage();
        Assert.Equal(11, P[0].Said(EventID_FinalCountDown).Length);
    }

    [Fact]
    public void Course_and_speed_are_the_hosts_and_checkpoints_count_one_by_one()
    {
        ToLobby(2);
        // Comma and slash separate the fields and players in the rank text, so the name has to
        // arrive as "A_ B_C" or it would break the rows.
        P[1].In(() => Wheelhouse.Accounts.AccountManager.Instance.LumadexProfileModel.name = "A, B/C");
        Open("Race");
        P[0].In(() => ((BattleLobbyPlayerRace)P[0].Seat!).RpcUpdateClientRoomInfo(3, 2, 0));
        var seat = (BattleLobbyPlayerRace)P[1].Seat!;
        // The guest's own orders for the course and speed must change nothing: the host's 3
        // checkpoints and 2 laps stay.
        P[1].In(() => Array.ForEach([seat.CmdSetCheckPointNum, seat.CmdSetLAPNum, seat.CmdSetSpeedLevel], command => command(2)));
        Seconds(0.5f);
        Assert.Equal((3, 2, 3), (seat.CheckPointNum, seat.LAPNum, P[0].In(() => GameRules.Match.MaxSpeed.Value)));
        P.ForEach(player => player.Ready());
        Until(() => P[1].Player is not null, seconds: 6);
        Seconds(0.5f);
        var (guest, judged) = (Racer(P[1]), P[0].Manager.Judge!.GetPlayer<BattlePlayerRace>(1)!);
        // Claimed before the race has begun, so the ranking must still show 0.
        P[1].In(() => guest.CmdSetCurrentCheckPointID(1));
        Until(() => P.TrueForAll(player => player.Plays), seconds: 20);
        Seconds(0.5f);
        Assert.Equal(["1 P0 0", "2 A_ B_C 0"], Rows("RankPanel"));

        Action[] attempts =
        [
            () => guest.CmdSetLapNum(1), () => guest.CmdSetCheckPointNum(2), () => guest.CmdSetCurrentLap(3),
            () => guest.CmdSetCurrentCheckPointID(6), () => guest.CmdSetCurrentCheckPointTime(-5),
            () => guest.CmdSetCurrentCheckPointTime(1L << 40),
        ];
        // Each attempt has to leave the judge's record untouched. The 6 would be a jump to the
        // very end, as 3 checkpoints in 2 laps make six.
        foreach (var attempt in attempts)
        {
            P[1].In(attempt);
            Seconds(0.3f);
            Assert.Equal((new RaceProgress(3, 2), 1L, -1), (judged.Progress, judged.CurrentCheckPointTime, judged.FinalRank));
        }

        // Two boxes of the next checkpoint in one report, then the one after it too soon, then in time
        P[1].Robot.Push(ZylKeys.ZylVisionMarkerRunningStatus, """{"Rects":[{"Info":11},{"Info":11}]}""");
        // Marker 11 is checkpoint 1 and 12 is checkpoint 2. The first 12 comes half a second after
        // the pass and leaves the count at 1; the second, at about 1.2 seconds, makes it 2.
        foreach (int passed in (int[])[1, 2])
        {
            Seconds(0.5f);
            P[1].See(12);
            Seconds(0.2f);
            Assert.Equal(passed, judged.CurrentCheckPointID);
        }
        Assert.Equal(2, P[1].Said(EventID_GetWrongChekcPointUI).Length);
        // The guest's time may lag the judge's by up to 80 milliseconds but not run ahead.
        Assert.InRange(guest.RaceTime, Clock - 80, Clock);
    }

    [Fact]
    public void Only_a_checkpoint_that_comes_too_early_is_marked_as_wrong()
    {
        Open("Race", players: 1);
        SetCourse(checkpoints: 3, laps: 2);
        ToPlay();
        // In the third round, taking 3 ends the first lap, so 1 is next and 2 is early, although
        // it was passed a lap ago. The 4 of the second round lies beyond the course of three and
        // is marked too.
        foreach (var (taken, passed, early) in ((int, int, int)[])[(1, 1, 3), (2, 1, 4), (3, 3, 2), (1, 1, 3)])
        {
            foreach (int seen in (int[])[taken, passed, early])
            {
                P[0].See(10 + seen);
                Seconds(0.1f);
            }
            Assert.Equal((true, false, true),
                (Shown($"CheckPointBg{passed}"), Shown($"CheckPointBg{passed}/Badge"), Shown($"CheckPointBg{early}/Badge")));
            // Makes a round last one second, so the next checkpoint doesn't come too soon to
            // count.
            Seconds(0.7f);
        }
    }

    [Fact]
    public void A_guest_that_claims_its_checkpoints_at_once_is_sent_away_before_it_wins()
    {
        Open("Race", players: 2);
        SetCourse(checkpoints: 5, laps: 6);
        ToPlay();
        var guest = Racer(P[1]);
        P[1].In(() =>
        {
            // Five checkpoints in six laps make 30. The claims come in the right order, so only
            // their pace gives them away.
            for (int count = 1; count <= 30; count++) guest.CmdSetCurrentCheckPointID(count);
        });
        Seconds(1);
        Assert.Equal("P0", Assert.Single(P[0].Names));
        Assert.True(P[0].Plays);
    }

    [Fact]
    public void The_gun_stays_locked_for_a_robot_that_links_late_and_the_own_skill_runs()
    {
        Open("Race", players: 1);
        // Long enough that the skill is still running when the second press has to stop it.
        P[0].In(() => Programs.Install("robot.wait(60)"));
        P[0].Ready();
        Seconds(2.5f);
        // The link is down while the match is set up and returns before play starts, so the lock
        // has to reach a robot that wasn't there at first.
        P[0].Robot.Drop();
        Until(() => P[0].Player is not null, seconds: 5);
        Seconds(0.5f);
        P[0].Robot.Restore();
        Until(() => P[0].Plays, seconds: 30);
        Seconds(1);
        // Driving is free and only the gun is locked.
        Assert.Equal((false, true), (P[0].Control.ControlLock, P[0].Control.GunLock));

        foreach (bool runs in (bool[])[true, false])
        {
            Use.Tap(Key.Q);
            Seconds(1);
            Assert.Equal(runs, Shown("CustomSkillPanel"));
        }
    }
}
