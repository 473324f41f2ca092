/*
 * Plays one whole match and the start of a second purely through the pages: Type sends the host's
 * keys and Press the guest's gamepad buttons. GetReady takes both from the room to the moment the
 * controls are free, KnockOutTheGuest and Revive then produce the scores that the result page must
 * show. The steps share one running session, so each relies on the page and the focus that the one
 * before left. Robots are placed directly where driving there is not the subject.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace App.Tests.Battle.Screens;

/// <summary>Two people play through the pages: the host at the keys, the guest with a gamepad.</summary>
public sealed class WholeMatchTests : ScreenTest
{
    Headless Guest => P[1].App.Headless;

    /// <summary>
    /// Waits after each key, because the next one goes to whatever page or focus the last one
    /// brought up.
    /// </summary>
    void Type(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Use.Tap(key);
            Seconds(0.6f);
        }
    }

    /// <summary>
    /// Holds the button for two frames, so that the game sees it down before it comes up again.
    /// </summary>
    void Press(params PadButton[] buttons)
    {
        foreach (var button in buttons)
        {
            Guest.Scene.Input.Gamepad(0, button, down: true);
            Guest.Run(2);
            Guest.Scene.Input.Gamepad(0, button, down: false);
            Seconds(0.6f);
        }
    }

    [Fact]
    public void From_the_lobby_to_the_result_and_into_the_next_match()
    {
        ToLobby(2);
        Guest.Scene.Input.GamepadFound(0, "Gamepad");
        Type(Key.Return, Key.Return);   // creates the room, closes the guide
        // Down moves to the host's room and A joins it; B then closes the guest's guide.
        Press(PadButton.Down, PadButton.A);
        Seconds(0.5f);
        Press(PadButton.B);
        Assert.Equal(["P0 Host", "P1 You"], Rows(Guest, "PlayersInfo/Players"));
        SetRoom(minutes: 1, armor: 2);

        GetReady();
        Assert.Equal(("01:00", "HP 200"), (Guest.Text("TimePanel/TimeText"), Guest.Text("HPPanel/Health/Num")));
        KnockOutTheGuest();
        // These scores return on the result page, so nothing may be earned or lost between the
        // revival and the end.
        Assert.Equal(["1 P0 120", "2 P1 -50"], Rows(Guest, "RankPanel"));
        Assert.Equal(["P1", "P0 P1"], Rows(Guest, "PublicScreen"));
        Assert.Equal((true, false, false), (Guest.Find("DeadPanel/CD").Shown, Guest.Find("JoystickPanel").Shown, Shown("DeadPanel")));
        Seconds(3);
        Assert.Equal((false, true, true),
            (Guest.Find("DeadPanel").Shown, Guest.Find("JoystickPanel").Shown, Guest.Find("ReviveTipsPanel").Shown));
        Revive();
        Assert.Equal((false, "HP 200"), (Guest.Find("ReviveTipsPanel").Shown, Guest.Text("HPPanel/Health/Num")));

        // The match was set to one minute, so a wait of 60 seconds reaches its end whatever time
        // the knockout took.
        Until(() => Guest.Find("ResultPanel").Shown, seconds: 60);
        Assert.Equal(("1st place", "2nd place"), (Use.Text("ResultPanel/Content/Label"), Guest.Text("ResultPanel/Content/Label")));
        Until(() => Guest.Scene.FindByName("AccountsPanel") is not null, seconds: 10);
        Assert.Equal(1, Assert.Single(Guest.Scene.All<EffectScreen>()).Node.Get<CanvasGroup>()!.Alpha);   // nobody sees the room behind it
        Seconds(1);
        foreach (var player in P)
            Assert.Equal(["P0 1 2 1 0 120", "P1 2 0 0 1 -50"], Rows(player.App.Headless, "AccountsPanel/PlayersInfo/Players"));
        Assert.Empty(Guest.Scene.All<EffectScreen>());   // the match's picture has faded away
        Assert.Equal("2nd place", Guest.Text("RankText"));

        Type(Key.Return);
        Press(PadButton.A);
        GetReady();
        // Both scores are back at 0, which shows that nothing of the first match is carried into
        // the second.
        Assert.Equal(["1 P0 0", "2 P1 0"], Rows("RankPanel"));
        Press(PadButton.Start);
        Assert.True(P[1].Shows("battle_play_quit_desc"));
        // The question opens with the choice to stay in focus, so confirming at once keeps the
        // player in the match. Leaving takes a step to the right first, as in the second round
        // below.
        Press(PadButton.A);
        Type(Key.Escape, Key.Return);
        Assert.True(P.TrueForAll(player => player.Plays && !player.Shows("battle_play_quit_desc")));   // both have chosen to stay
        Press(PadButton.Start, PadButton.Right, PadButton.A);
        Type(Key.Escape, Key.Right, Key.Return);
        Assert.All(P, player => Assert.Equal(SystemBattle.State.Lobby, player.State));
    }

    /// <summary>Nobody sees how the robots are put down, and nothing can be done until the start animation has ended.</summary>
    void GetReady()
    {
        Type(Key.Return);
        Press(PadButton.A);
        // Waits for the judge's ready state, during which the robots are put down. The loading
        // page must still be opaque then.
        Until(() => P[0].Said(BattleEventID.EventID_JudgeStateChange).Contains($"{(int)BattleJudge.state.Ready}"), seconds: 20);
        Assert.Equal(1, Use.Scene.All<ViewLoading>().Single().Node.Get<CanvasGroup>()!.Alpha, 0.1);
        Until(() => Guest.Scene.FindByName("Start")?.Find("Waiting/Countdown") is { Shown: true }, seconds: 20);
        Assert.False(Guest.Find("JoystickPanel").Shown || Guest.Find("QuitButton").Shown);
        // The countdown is already visible here, and the controls follow three seconds later. The
        // short wait after it lets the loading page close and the control lock open.
        Assert.Equal(3, Until(() => Guest.Find("JoystickPanel").Shown, seconds: 4), 0.1);
        Seconds(0.2f);
        Assert.False(IsOpen(ModuleType.MT_Loading) || P[1].Control.ControlLock);
    }

    /// <summary>The guest fetches a skill and sends it; then the host fires twice, while the guest reads the settings.</summary>
    void KnockOutTheGuest()
    {
        // Takes the board with the largest X and puts the guest 1.2 before it at an angle of 90,
        // so that the robot faces it and gets the skill without driving.
        var board = ArenaPlan.RandomSkills.MaxBy(spot => spot.X);
        P[1].Robot.Body.PlaceAt(new("", board.X - 1.2f, board.Z, 90));
        Seconds(1.5f);
        Press(PadButton.RightShoulder);
        Assert.Single(P[1].Said(BattleEventID.EventID_SendRandomSkillUI));
        Press(PadButton.Up);   // the aim assist, which must not hide the reviver later
        Seconds(3);

        // The robots stand 1.5 apart on the same Z, and the angles 90 and -90 turn them towards
        // each other.
        P[0].Robot.Body.PlaceAt(new("", -0.5f, -4.8f, 90));
        P[1].Robot.Body.PlaceAt(new("", 1, -4.8f, -90));
        // The open settings lock the guest's controls, but its robot remains in the match and can
        // still be hit.
        P[1].In(() => CommonEvents.OpenView(ModuleType.MT_Setting));
        Seconds(0.5f);
        Assert.True(P[1].Control.ControlLock);
        // Two hits use up the 200 health. The pause after each check keeps the shots a full second
        // apart.
        for (int shot = 0; shot < 2; shot++)
        {
            Use.Tap(Key.MouseLeft);
            Seconds(0.5f);
            Assert.NotNull(Use.Scene.FindByName("DamageDoneShown"));
            Seconds(0.5f);
        }
        Press(PadButton.B);
    }

    /// <summary>
    /// Puts the robot two units before the reviver and drives it there with the stick, as a player
    /// would. The stick has to be let go afterwards, or the robot would drive on through the checks
    /// that follow.
    /// </summary>
    void Revive()
    {
        P[1].Robot.Body.PlaceAt(new("", ArenaPlan.Revivers[0].X, ArenaPlan.Revivers[0].Z - 2, 0));
        Guest.Scene.Input.Gamepad(0, PadAxis.LeftY, 1);
        Until(() => P[1].Player!.HP > 0, seconds: 5);
        Guest.Scene.Input.Gamepad(0, PadAxis.LeftY, 0);
    }
}
