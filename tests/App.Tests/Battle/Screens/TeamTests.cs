/*
 * Plays team matches from the choice of slots to the result page, with strongholds, knockouts,
 * revival and the ways a start is called off. Open makes the room and ToPlay starts the match;
 * settings and slot changes have to come between the two. What the players see is read from their
 * screens through Slots, Rows and Notices, while Judged reads the host's own record, against which
 * a guest's claims are measured. Some tests call commands directly on a seat or player, to cover
 * requests that the pages do not make.
 */
using App.Tests.Lab;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace App.Tests.Battle.Screens;

/// <summary>
/// Player IDs follow the slots: red starts at 0 and blue at 8. P0 is therefore 0, P1 is 8, and a P2
/// who joins as the second of blue is 9.
/// </summary>
public sealed class TeamTests : ModeTest
{
    Headless Guest => P[1].App.Headless;

    /// <summary>
    /// The cast holds only in a team room; the seats of other modes have another type.
    /// </summary>
    static BattleLobbyPlayerTeam Seat(Contestant player) => (BattleLobbyPlayerTeam)player.Seat!;

    /// <summary>
    /// Shortens both teams to one line, with the first two characters of a taken slot and nothing
    /// for a free one. P0 in the first red slot and P1 in the third give "P0,,P1, | ,,,".
    /// </summary>
    static string Slots(Contestant player) => string.Join(" | ", ((string[])["RedPlayers/Slots", "BluePlayers/Slots"])
        .Select(team => string.Join(',', Rows(player.App.Headless, team).Select(row => row == "Sit here" ? "" : row[..2]))));

    /// <summary>
    /// Asks the host's judge and not the player's own copy, so a value that a guest merely claims
    /// does not show up here.
    /// </summary>
    BattlePlayerTeam Judged(int id) => P[0].Manager.Judge!.GetPlayer<BattlePlayerTeam>(id)!;

    void Click(Contestant player, string path)
    {
        player.App.Headless.Click(path);
        Seconds(0.6f);
    }

    [Fact]
    public void Blue_takes_both_strongholds()
    {
        Open("Team", players: 2);
        Assert.All(P, player => Assert.Equal("P0,,, | P1,,,", Slots(player)));
        Click(P[1], "RedPlayers/Slots/PlayerInfo3/Take");
        Assert.All(P, player => Assert.Equal("P0,,P1, | ,,,", Slots(player)));
        // P1 has just moved to red, so blue is empty and getting ready is answered with the demand
        // for more blue players.
        Click(P[1], "ReadyButton");
        Assert.True(P[1].Shows("battle_room_conquest_needmoreblue"));
        Click(P[1], "InfoShowNode/Card/Panel/OKButton");
        Click(P[1], "BluePlayers/Slots/PlayerInfo1/Take");
        ToPlay();
        Assert.Equal([(0, 800f), (8, 800f)], P.Select(player => (player.Player!.ID, player.Player.HP)));
        Assert.Equal(["A", "B"], Rows("StrongholdStatusPanel"));
        Assert.True(Shown("JoystickPanel") && Shown("HPPanel"));

        Drive(() => Guest.Find("StrongHoldNode").Shown && Guest.Find("StrongholdPanel/Frame").Shown, seconds: 20, (P[1], () => Board('B')));
        Assert.Equal("Capturing", Guest.Text("StrongHoldNode/Text"));
        // One capture takes about five seconds. The final row shows 199 or 200 points for two of
        // them, so holding one stronghold earns about 20 points a second.
        Assert.InRange(Until(() => Guest.Find("StrongholdSucce").Shown, seconds: 6), 4.7, 5.2);
        Assert.All(P, player => Assert.Contains("P1 Stronghold\u00a0B", Notices(player)));
        Drive(() => Guest.Find("StrongHoldNode").Shown, seconds: 20, (P[1], () => Board('A')));
        Until(() => Notices(P[0]).Contains("P1 Stronghold\u00a0A"), seconds: 6);
        // With the second stronghold taken the match has to end almost at once, without waiting
        // for the clock.
        Until(() => P[0].Manager.Judge!.IsOver, seconds: 0.26);
        Seconds(0.2f);
        Assert.Equal([("Defeat", "0"), ("Victory", "1")], P.Select(player => (Banner(player), Result(player))));

        ToResultPage();
        Assert.All(P, player => Assert.Equal("Blue wins", player.App.Headless.Text("RankResultPanel/RankText")));
        Assert.Matches("^P1 MVP 0 0 0 (199|200)$", Assert.Single(Rows("BluePanel/Players")));
        Assert.Equal(["P0 0 0 0 0"], Rows(Guest, "RedPanel/Players"));
    }

    [Fact]
    public void A_result_that_names_nobody_shows_once()
    {
        Open("Team", players: 1);
        ToPlay();
        // Stores a result without any player rows. The page must still open, and showing it uses
        // the stored result up, so Exists is false afterwards.
        P[0].In(() => JudgeData.Store<TeamResult>(0, []));
        P[0].Send(EventID_ReturnToRoom);
        ToResultPage();
        Assert.False(P[0].In(() => JudgeData.Exists));
    }

    [Fact]
    public void A_team_that_empties_in_the_countdown_calls_the_start_off()
    {
        Open("Team", players: 3);
        // P2 moves to red, which leaves P1 as the only blue player. When P1 leaves one second into
        // the countdown, blue is empty and the start has to fall through.
        Click(P[2], "RedPlayers/Slots/PlayerInfo3/Take");
        P.ForEach(player => player.Ready());
        Seconds(1);
        P[1].Leave();
        Seconds(4);
        Assert.Equal((false, false), (P[0].Manager.IsInMatch, P[2].Seat!.IsReady));
        Assert.False(P[2].App.Headless.Find("ReadyButton").Get<Toggle>()!.IsOn);
    }

    [Fact]
    public void Who_is_out_for_good_needs_no_robot_to_see_the_end()
    {
        Open("Team", players: 3);
        // Switches revival off, so the knockout below is final. Losing the robot after it must
        // neither take P1 out of the battle nor bring up the notice of a lost link.
        P[0].Send(EventID_UI2ChangeReviveEnable, 0);
        ToPlay();
        P[1].Control.SetRobotState(Wheelhouse.Control.RobotState.Dead);
        Seconds(0.5f);
        P[1].Robot.Drop();
        Seconds(12);
        Assert.Equal((SystemBattle.State.Battle, false), (P[1].State, P[1].Shows("battle_loseconnect")));
    }

    [Fact]
    public void A_hold_outlasts_the_sight_by_three_seconds_and_the_other_team_wins_it_back()
    {
        Open("Team", players: 2);
        ToPlay();
        Driver(P[0]).PlaceBefore(Board('A'));
        Seconds(1);
        P[0].Robot.Body.PlaceAt(new("", 0, -4.8f, 0));
        // The robot is already away from the stronghold, but the hold runs on for about three
        // seconds. Together with the second in front of it that makes some four seconds at 20
        // points each, hence a count close below 80.
        Assert.InRange(Until(() => !Shown("StrongHoldNode"), seconds: 4), 2.8, 3.2);
        Assert.InRange(Judged(0).HoldCount, 70, 82);

        Driver(P[1]).PlaceBefore(Board('A'));
        Seconds(1);
        Assert.Equal("Winning it back", Guest.Text("StrongHoldNode/Text"));
        P[1].Control.SetRobotState(Wheelhouse.Control.RobotState.Dead);
        Seconds(0.3f);
        // Taken shortly after the knockout, so that reports still under way are included. From
        // here on the count must stand still, for a player who is out holds nothing.
        float points = Judged(8).HoldCount;
        Seconds(1);
        Assert.Equal((points, false), (Judged(8).HoldCount, Guest.Find("StrongHoldNode").Shown));

        // Red is team 0, and so is the result of leaving
        P[0].Leave();
        Seconds(0.2f);
        Assert.Equal("0", Result(P[0]));
    }

    [Fact]
    public void A_guest_on_a_slow_line_wipes_red_out_straight_after_an_arena_room()
    {
        Open("Arena", players: 2);
        // Everybody leaves the arena room and closes the prompts first, so that the team room is
        // built by players who still carry whatever the earlier mode left behind.
        P.ForEach(player => player.Leave());
        Seconds(3);
        P.ForEach(player => player.In(InfoShow.ClosePrompt));
        Open("Team");
        Choose("ReviveEnable/Switch");
        // The delay begins only once the room stands, so it bears on the start, the hits and the
        // end of the match.
        Testbed.Network.Delay = (0.2, 0.2);
        ToPlay();

        FaceOff(P[1], P[0]);
        // Eight hits of 100 use up the 800 health. Revival is off, so red's only player is out for
        // good and blue wins.
        Fire(P[1], times: 8);

        Until(() => Banner(P[1]) is not null, seconds: 2);
        Assert.Equal(["Defeat", "Victory"], P.Select(Banner));
        Assert.Equal(["P0 Out"], Rows(Guest, "RedPlayers/Rows"));
        ToResultPage();
        // The numbers after the name are damage done, knockouts, own knockouts and hold points.
        Assert.Equal([["P0 0 0 1 0"], ["P1 MVP 800 1 0 0"]], new[] { Rows("RedPanel/Players"), Rows("BluePanel/Players") });
    }

    [Fact]
    public void A_team_mates_hits_earn_nothing_a_heart_revives_and_the_clock_ends_it_as_a_draw()
    {
        Open("Team", players: 3);
        for (int i = 0; i < 2; i++) Choose("GameTime/ButtonSelect/Less");
        P[0].Send(EventID_UI2ChangeMaxHp, 2);
        // The program only waits, for 60 seconds, so it is still running when Q is pressed the
        // second time and that press can stop it.
        P[1].In(() => Programs.Install("robot.wait(60)"));
        ToPlay();

        FaceOff(P[2], P[1]);
        // P1 and P2 are both blue. Two hits use up the 200 health and count as a knockout for P1,
        // but P2 is credited with neither damage nor a knockout.
        Fire(P[2], times: 2);
        Until(() => Guest.Find("ReviveTipsPanel").Shown, seconds: 4);
        Assert.Equal([[], ["P2 P1"], []], P.Select(Notices));
        P[2].Robot.Body.PlaceAt(new("", 0, 4.8f, 0));
        P[0].Robot.Body.PlaceAt(new("", 2, 4.8f, 0));
        Drive(() => Judged(8).HP == 200, seconds: 20, (P[1], () => ArenaPlan.Revivers[1]));
        Assert.Equal((1, 0f, 0), (Judged(8).DeadCount, Judged(9).DamageDone, Judged(9).KillCount));
        foreach (bool runs in (bool[])[true, false])
        {
            Guest.Tap(Key.Q);
            Seconds(1);
            Assert.Equal(runs, Guest.Find("CustomSkillPanel").Shown);
        }

        Until(() => P.TrueForAll(player => Banner(player) == "Draw"), seconds: 60);
        Seconds(0.2f);
        Assert.Equal(["2", "2", "2"], P.Select(Result));
    }

    [Fact]
    public void Settings_reach_later_guests_and_a_withdrawal_that_crosses_the_start_frees_the_ready_button()
    {
        Open("Team", players: 2);
        // A and B are on at first. Switching D on and A off gives the pattern false, true, false,
        // true, which P2 must find although it joins only afterwards.
        Choose("StrongholdD");
        Choose("StrongholdA");
        Choose("MaxHP/ButtonSelect/More");
        ToLobby(1);
        Join(P[2], P[0]);
        Seconds(1);
        var late = P[2].App.Headless;
        Assert.Equal("P0,,, | P1,P2,,", Slots(P[2]));
        Assert.Equal([false, true, false, true], late.Find("Stronghold").GetAll<Toggle>().Select(toggle => toggle.IsOn));
        Assert.Equal((900, false), (P[2].In(() => GameRules.Match.MaxHP.Value), late.Find("AdvancedButton").Shown));
        Assert.DoesNotContain(late.Find("RoomSettingPanel").GetAll<Button>(hidden: false), button => button.Usable);

        P.ForEach(player => player.Ready());
        // After 2.7 seconds the host's ready button is already locked. P1's withdrawal arrives in
        // just this phase and has to release the button as well as stop the loading.
        Seconds(2.7f);
        Assert.False(Use.Find("ReadyButton").Get<Toggle>()!.Usable);
        P[1].Ready(false);
        Seconds(2);
        Assert.True(Use.Find("ReadyButton").Get<Toggle>()!.Usable && !IsOpen(ModuleType.MT_Loading));
    }

    [Fact]
    public void After_taking_a_slot_by_key_the_focus_is_on_ready_and_not_on_the_way_out()
    {
        Open("Team", players: 2);
        // Starts from the way out, so a focus that fell back to where it was would be noticed.
        P[0].In(() => Use.Scene.Focus.Set(Use.Find("TopBar/BackButton").Get<Button>()));
        Use.Tap(Key.Down);
        Use.Tap(Key.Return);
        Seconds(0.6f);
        Assert.Equal((",P0,, | P1,,,", "ReadyButton"), (Slots(P[0]), Use.Scene.Focus.Current?.Node.Name));
    }

    [Fact]
    public void A_skill_is_not_handed_out_before_the_pause_that_the_host_has_set_is_over()
    {
        Open("Team", players: 2);
        var rules = GameRules.Match;
        // The skill is drawn at random, so all four get the same pause of 8000 milliseconds.
        foreach (var skill in (SkillRules[])[rules.Vertigo, rules.Blindness, rules.Invincible, rules.SpeedUp])
            P[0].In(() => skill.Pause.Value = 8000);
        ToPlay();
        var player = (BattlePlayerTeam)P[1].Player!;
        Driver(P[1]).PlaceBefore(ArenaPlan.RandomSkills[1]);
        Until(() => player.RandomSkillID > 0, seconds: 4);

        // Using the first skill up starts the wait for the next. The robot stays before the board,
        // so only the pause can hold the new skill back.
        P[1].Send(EventID_SendRandomSkill);

        Assert.InRange(Until(() => player.RandomSkillID > 0, seconds: 9), 8, 8.5);
    }

    [Fact]
    public void A_flood_of_hold_reports_earns_no_more_than_the_time_that_passes()
    {
        Open("Team", players: 2);
        ToPlay();
        // Ten seconds pass without a report. At 20 points a second they would be worth about 200,
        // so the upper bound of 42 also shows that idle time is not paid afterwards.
        Seconds(10);
        var player = (BattlePlayerTeam)P[1].Player!;
        // Sends 100 counts for two strongholds within about one second. Two strongholds can earn
        // some 40 points in that time, however many reports arrive.
        for (int i = 0; i < 20; i++)
        {
            P[1].In(() =>
            {
                player.CmdHoldStrongHold(20, 1);
                player.CmdHoldStrongHold(21, 1);
                for (int count = 0; count < 5; count++) player.CmdHoldCount();
            });
            Seconds(0.05f);
        }
        Assert.True(P[1].Plays);
        Assert.InRange(Judged(8).HoldCount, 20, 42);
    }

    [Fact]
    public void A_guest_gets_no_slot_and_no_points_that_are_not_its_due()
    {
        Open("Team", players: 2);
        var seat = Seat(P[1]);
        // The calls build on one another at the end: getting ready changes no slot, but it makes
        // the last request fail although its numbers are in range.
        Refused(() => Slots(P[0]),
            () => seat.CmdOnRequestChangeIndex(1, 99), () => seat.CmdOnRequestChangeIndex(2, 1), () => seat.CmdOnRequestChangeIndex(0, 0),
            () => seat.CmdSetSlotIndex(-1), () => seat.CmdChangeTeamID(0), () => seat.CmdChangeTeamID(5), () => P[1].Ready(),
            () => seat.CmdOnRequestChangeIndex(1, 2));
        ToPlay();

        var player = (BattlePlayerTeam)P[1].Player!;
        // The strongholds 20 and 21 can be held in this match, 22 and 30 cannot. NaN needs its own
        // case because every ordered comparison with it is false, so it slips through a check that
        // only looks for values too small or too large.
        Refused(() => $"{Judged(8).HoldCount} {Judged(8).KillCount} {Judged(8).DeadCount} {Judged(8).DamageDone} {P[1].Plays}",
            () => player.CmdHoldStrongHold(22, 1), () => player.CmdHoldStrongHold(30, 1), () => player.CmdHoldStrongHold(20, 100),
            () => player.CmdHoldStrongHold(20, -1), () => player.CmdHoldStrongHold(20, float.NaN),
            () => player.CmdSetDamageDone(8, 500));

        // Runs each attempt on P1, gives it 0.2 seconds to reach the host and expects an unchanged
        // state. The index stands in both tuples only to name the failing attempt.
        void Refused(Func<string> state, params Action[] attempts)
        {
            foreach (var (i, attempt) in attempts.Index())
            {
                string before = state();
                P[1].In(attempt);
                Seconds(0.2f);
                Assert.Equal((i, before), (i, state()));
            }
        }
    }

    [Fact]
    public void What_no_control_sends_works_when_it_is_called()
    {
        Open("Team", players: 2);
        // The same seat twice: as P1 holds it, and as the host's room lists it, where P1 is the
        // last to have joined.
        var (own, judged) = (Seat(P[1]), P[0].Manager.Seats.OfType<BattleLobbyPlayerTeam>().Last());
        (Contestant By, Action Call, string Slots)[] steps =
        [
            (P[1], () => own.CmdSetSlotIndex(3), "P0,,, | ,,,P1"), (P[0], () => judged.RpcRequestChangeIndexResult(true), "P0,,, | ,,,P1"),
            (P[1], own.CmdSynExitRoom, "P0,,, | ,,,"), (P[1], () => own.CmdSetSlotIndex(2), "P0,,, | ,,P1,"),
            (P[0], judged.RpcExitRoom, "P0,,, | ,,,"),
        ];
        // The steps depend on their order, since each starts from the slots that the one before
        // left. Setting an index after an exit, for example, puts P1 back on the page.
        foreach (var (by, call, slots) in steps)
        {
            by.In(call);
            Seconds(0.2f);
            Assert.All(P, player => Assert.Equal(slots, Slots(player)));
        }
        ToPlay();

        var guest = (BattlePlayerTeam)P[1].Player!;
        P[1].In(() =>
        {
            guest.CmdHoldCount();
            guest.SendGodSkillConfig();
            guest.Run(guest.IGodSkillCD());
        });
        Until(() => Shown("BluePlayers/Rows/Player-8/Buffs/Buff1503"), seconds: 1);
        Assert.Equal(5, Until(() => !Shown("BluePlayers/Rows/Player-8/Buffs/Buff1503"), seconds: 6), 0.2);
        Assert.Matches("1033,1,.*1503,2000,", P[1].Told(ZylKeys.ZylVyrmekSystemGameConfigList)[^1]);
        Assert.Equal(1, Judged(8).HoldCount);

        var screen = Use.Find("BattlePanel").Get<ViewBattlePlayTeam>()!;
        foreach (string tip in (string[])["Left", "Right"])
        {
            P[0].In(() => screen.OnUpdateTips(tip));
            Seconds(2);
        }
        Assert.Equal((true, "Left\tRight"), (Shown("TipsNode"), Use.Text("TipsNode/Label")));
        // The button is switched on by hand, so that the click can be tried. One click has to put
        // away both the tips and the button itself.
        Use.Find("HoldButton").Active = true;
        Choose("HoldButton");
        Seconds(0.5f);
        Assert.False(Shown("TipsNode") || Shown("HoldButton"));
    }
}
