/*
 * Plays through the challenge cards in the cockpit and checks what a game changes and must give
 * back: the rule table and what the robot was sent, the control locks, the boards in the arena and
 * the look of the screen. A test opens a card, starts a game through the Marksman, reports hits to
 * the judge as events and then leaves by button, key, gamepad, lost link or menu. Leaving takes
 * time, so state is compared only after some seconds have run.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.World;

namespace App.Tests.Play;

/// <summary>The cards, and what starting and stopping a game does to rules and locks.</summary>
public sealed class HostTests : ChallengeTest
{
    static string Rules => ConfigurationManager.GetConfigurationTable(ConfigurationType.SinglePlayer);

    /// <summary>The rules that the robot was sent last, if any since the last look.</summary>
    string SentRules => Told("ZylVyrmekSystemGameConfigList").LastOrDefault("");

    [Theory]
    [InlineData("stop")]
    [InlineData("zoomed")]
    [InlineData("result")]
    [InlineData("link")]
    [InlineData("menu")]
    public void Every_way_out_of_a_game_leaves_rules_locks_and_arena_as_they_were(string way)
    {
        GameRules.Alone.ArmorEnable.Value = true;
        string before = Rules;
        // Counts the lock events from here on. A count of 0 at the end means that every lock taken
        // by the game was released.
        using var locks = new LockCounter(null, CommonEventID.Event_RobotLockControl);
        Player.OpenCard(Race);
        Click($"{Race}/Body/ExpendPanel/Launcher/Choice/Beads");
        var start = Headless.Find($"{Race}/Body/ExpendPanel/Start").Get<Button>()!;
        start.Press();
        // The second press comes before any frame has run and must not start a second game.
        start.Press();
        // For the menu only one second passes, so that way out is taken early in the game's start;
        // the others have four seconds to get into play.
        Headless.Seconds(way == "menu" ? 1 : 4);
        Assert.Single(Headless.Find("Games").Children);
        string sent = SentRules;
        Assert.All(["1002,0,", "1008,200,", "1031,0,", "1032,0,"], rule => Assert.Contains(rule, sent));

        if (way == "menu")
        {
            EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        }
        else
        {
            if (way == "zoomed") Tap(Key.MouseRight);
            // The race has five markers unless changed on the card, so five hits finish it and
            // bring up the result.
            for (int number = 1; number <= 5 && way == "result"; number++) Hit(number);
            Headless.Seconds(1);
            if (way == "link") Robot.Drop();
            else if (way == "result") Click("EndState/Leave");
            else Tap(Key.Escape);
            Headless.Seconds(1);
            // Leaving a running game or losing the link asks first. The result page is left
            // directly, without a question.
            if (way != "result") Click(Confirm);
            Robot.Restore();
        }
        Headless.Seconds(4);
        Assert.Equal(before, Rules);
        // The robot must be sent the old rules again; restoring the table in the application alone
        // would not be enough.
        Assert.Contains(before.TrimEnd(','), SentRules);
        Assert.Equal(0, locks.Count);
        Assert.Equal(ArenaPlan.Markers.Length, Robot.Body.Scene.All<MarkerBoard>().Count());
        if (way == "menu") Enter();
        Assert.True(Shown("PauseButton") && Shown("HPPanel/HPPanel/Health"));
        Assert.Equal((true, true), Try());
    }

    [Fact]
    public void Staying_goes_on_with_the_game_and_its_stay_is_reported_once_each_way()
    {
        StartShooting();
        // The first Escape asks whether to stop, the second dismisses the question, and the game
        // must still be in play.
        Tap(Key.Escape, Key.Escape);
        Assert.Equal((Judge.State.Play, false), (Current, UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)));
        const string Stay = "Event_Analytic qx_app_function_stay_duration single_challenge_shoot";
        Assert.Equal([$"{Stay} True"], Said("Event_Analytic").Where(line => line.Contains("challenge")));
        // Lets the shooting run out by itself. The robot is told to stop once, and leaving then
        // reports only the end of the stay.
        Headless.Seconds(10);
        Assert.Single(Told("ZylVyrmekSystemStopMultiPlayerSkill"));
        Click("EndState/Leave");
        Assert.Equal([$"{Stay} False"], Said("Event_Analytic").Where(line => line.Contains("challenge")));
    }

    [Fact]
    public void Without_a_robot_the_cards_start_nothing_and_closing_them_frees_the_cockpit()
    {
        string before = Rules;
        var looks = Headless.Find("FPVScreen/Screen").Get<ScreenLooks>()!;
        Player.OpenCard(Shooting);
        // An open card blurs the screen and shows it waiting. Losing the robot ends that even
        // though the card stays open.
        Assert.Equal((ScreenLooks.State.wait, true), (looks.Current, looks.Fuzzy));
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal(ScreenLooks.State.normal, looks.Current);
        Click($"{Shooting}/Body/ExpendPanel/Start");
        Assert.Equal(Languages.GetTextByKey("single_device_not_connect"), Headless.Text("Short/ContentText"));
        Assert.Equal((before, 0), (Rules, Headless.Find("Games").Children.Count));

        // One Escape closes the message, the next one the cards. Only then is the robot restored
        // and the cockpit tried.
        Tap(Key.Escape, Key.Escape);
        Robot.Restore();
        Headless.Seconds(2);
        Assert.Equal((true, true), Try());
    }

    [Fact]
    public void A_guide_opens_by_itself_once_for_each_card_also_across_a_restart()
    {
        Assert.Equal([true, false], [OpensGuide(Shooting), OpensGuide(Shooting)]);
        // Starts the application anew. The shooting guide must stay closed because its first
        // opening was remembered, while the race guide has not been shown yet.
        StartLinked();
        Enter();
        Assert.Equal([false, true, false], [OpensGuide(Shooting), OpensGuide(Race), OpensGuide(Race)]);

        bool OpensGuide(string card)
        {
            Tap(Key.G);
            Click($"{card}/Open");
            bool opens = Headless.Find("Panels").GetAll<GuidePanel>(hidden: false).Any();
            // The guide has to be closed before the button that hides the cards can be clicked.
            if (opens) Tap(Key.Escape);
            Click("ChallengerHideButton");
            return opens;
        }
    }

    [Fact]
    public void A_gamepad_alone_gets_from_the_cockpit_into_a_race_and_out_again()
    {
        Scene.Input.GamepadFound(0, "Gamepad");
        // Each press moves on from where the last one left the focus, so a change in the order of
        // the cards' controls breaks this sequence.
        Tap(PadButton.Back, PadButton.Right, PadButton.A, PadButton.A, PadButton.A);
        Headless.Seconds(3);
        Assert.IsType<JudgeRace>(Player.Judge);
        Tap(PadButton.Start, PadButton.Right, PadButton.A);
        Assert.Empty(Headless.Find("Games").Children);
    }

    [Fact]
    public void A_lost_link_asks_to_stop_until_it_returns_and_leaves_ones_own_question_alone()
    {
        StartRace(markers: 3);
        // The first round has no question open when the link drops, the second has the player's
        // own. The link is dropped twice in each, since the question must also come, or stay
        // single, a second time.
        for (int own = 0; own < 2; own++)
        {
            if (own == 1) Tap(Key.Escape);
            for (int drops = 0; drops < 2; drops++)
            {
                Robot.Drop();
                Headless.Seconds(0.6f);
                Assert.Single(InfoShow.Layer!.Children);
                Robot.Restore();
                Headless.Seconds(2);
                // The id is -1 without a question and 0 with one. So the returning link removes
                // the question it raised itself and keeps the player's.
                Assert.Equal(own, InfoShow.CurrentInfoShowID + 1);
            }
            if (own == 1) Tap(Key.Escape);
            Assert.Equal((Judge.State.Play, (true, true)), (Current, Try()));
        }
    }

    [Fact]
    public void Shots_that_come_after_the_end_neither_press_a_button_nor_take_the_caret_from_the_name()
    {
        StartRace(markers: 3);
        for (int number = 1; number <= 3; number++) Hit(number);
        // Clicks on the places of the result page's controls during its first second, as a player
        // who is still shooting would. A press that got through could confirm an empty name or
        // start another game.
        foreach (string under in (string[])["ResultPanel/Score", "ResultPanel/Score", "ResultPanel/Enter", "EndState/Again"])
        {
            Headless.Seconds(0.25f);
            var point = Headless.Find(under).WorldPosition;
            Scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, new(point.X, point.Y));
            Scene.Input.Pointer(InputState.Mouse, PointerPhase.Up, new(point.X, point.Y));
        }
        EnterName("Mia");
        Assert.StartsWith("1 Mia", Assert.Single(Ranking));
    }

    [Fact]
    public void Escape_leaves_the_name_for_the_button_that_takes_it()
    {
        StartRace(markers: 3);
        for (int number = 1; number <= 3; number++) Hit(number);
        Headless.Seconds(1);
        Headless.Type("Mia");
        // Escape leaves the text field without dropping what was typed, and Return then presses
        // the button that takes the name.
        Tap(Key.Escape, Key.Return);
        Assert.StartsWith("1 Mia", Assert.Single(Ranking));
    }

    [Fact]
    public void A_robot_that_is_out_still_looks_so_after_a_glance_at_the_cards()
    {
        Push(Wheelhouse.Bridge.ZylKeys.ZylVyrmekSystemCurrentHP, "0");
        Tap(Key.G);
        Click("ChallengerHideButton");
        // The cards put the screen into its waiting look, so hiding them must bring back the look
        // that fits the robot's health of 0, not simply the normal one.
        Assert.Equal(ScreenLooks.State.dead, Headless.Find("FPVScreen/Screen").Get<ScreenLooks>()!.Current);
    }

    /// <summary>
    /// The first place is clear of the returning boards; at the second one of them comes back, so
    /// the robot is set to its starting place for playing alone.
    /// </summary>
    [Theory]
    [InlineData(0.5f, -3, true), InlineData(-1.45f, -0.3f, false)]
    public void After_a_game_the_robot_stays_where_it_is_unless_a_board_returns_to_that_place(float x, float z, bool stays)
    {
        StartRace(markers: 3);
        var parked = ArenaPlan.Alone with { X = x, Z = z };
        Robot.Body.PlaceAt(parked);
        Tap(Key.Escape);
        Click(Confirm);
        Headless.Seconds(1);
        var expected = stays ? parked : ArenaPlan.Alone;
        // Compares with the place expected in either case and allows 0.02 of drift.
        Assert.InRange(System.Numerics.Vector3.Distance(new(expected.X, 0, expected.Z), Robot.Body.Node.WorldPosition), 0, 0.02f);
    }
}
