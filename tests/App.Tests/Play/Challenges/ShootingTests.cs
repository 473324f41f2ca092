/*
 * Plays the shooting challenge from the first level to the ranking, with mouse, gamepad and
 * finger, and looks at the demo, the ride and the quick draw as well. Progress is read from the
 * labels on the screen, mostly through NextSet, which lets frames run until cards are there.
 * Player aims, fires and knows the open cards, while Hit gives the judge a number directly where
 * the exact frame matters. A game that isn't hit any more runs into its time limit, which several
 * tests use to reach State.End.
 */
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Play.Judge;

namespace App.Tests.Play;

public sealed class ShootingTests : ChallengeTest
{
    int Score => int.Parse(Headless.Text("ScorePanel/Score"), System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Score, level, number of cards and time, at the moment when the next cards come.</summary>
    (int, string, int, string) NextSet()
    {
        while (Player.Cards.Length == 0) Headless.Run();
        // The values are read in the first frame that has cards, before the clock has visibly
        // moved, so a full "10.00" can be expected. Called while cards are still open, it returns
        // at once with the current set.
        return (Score, Headless.Text("LevelPanel/Level"), Player.Cards.Length, Headless.Text("TimeSlider/TimeText"));
    }

    [Fact]
    public void All_fifteen_levels_can_be_played_with_the_mouse()
    {
        StopListening();
        StartShooting();
        for (int hit = 0; hit < 9; hit++) Player.HitNext();
        Assert.Equal((900, "2 - 1", 2, "10.00"), NextSet());
        // The loop goes on from 9 to 135 hits, which is nine for each of the fifteen levels; at
        // 100 points a hit that makes 13500.
        for (int hit = 9; hit < 135; hit++) Player.HitNext();
        Headless.Seconds(2);
        Assert.True(Shown("LevelUpState"));
        Assert.Equal((13500, "5 - 3", 5, "08.00"), NextSet());

        // The last level allows 8 seconds: after 7.9 the game must still run, and 0.2 later it
        // must be over.
        Headless.Seconds(7.9f);
        Assert.Equal(State.Play, Current);
        Headless.Seconds(0.2f);
        Assert.Equal(State.End, Current);
        // An empty name is replaced, so the ranking shows "Player 1".
        EnterName("");
        Assert.Equal(["1 Player 1 13500"], Ranking);
    }

    [Fact]
    public void The_boxes_lie_where_the_boards_are_and_only_the_right_board_scores()
    {
        List<ZylVisionRect> seen = [];
        // The handler replaces the list at each event, so seen holds the boxes sent last.
        EventMachine.Register(CommonEventID.Event_UIView_DrawMarkerRect, (List<ZylVisionRect> markers) => seen = markers);
        StartShooting();
        Headless.Seconds(0.5f);
        // The IDs are ten more than the signs on the boards: 11 belongs to '1' and 14 to '4',
        // which is why the paths below begin with Rect1 followed by the sign.
        Assert.Equal([11, 14, 15], seen.Select(marker => marker.GetID()).Order());
        var one = seen.Single(marker => marker.GetID() == 11);
        Assert.All([one.X - 0.48f, one.Y - 0.30f, one.Width - 0.105f, one.Height - 0.19f], off => Assert.InRange(off, -0.01f, 0.01f));
        Assert.Matches(@"^(19[6-9]|200)cm$", Headless.Text("Rect11/Marker/Distance"));

        Player.Fire();   // below the boards
        // Takes a board that is in view but not asked for: '4' if the first card is '1', otherwise
        // '1'.
        char wrong = Player.Cards[0] == '1' ? '4' : '1';
        Player.Aim(wrong);
        Headless.Seconds(0.2f);
        Assert.True(Shown("ReticleEffect") && Shown($"Rect1{wrong}/Marker/Image"));
        Player.Fire();
        // A wrong board still shows the explosion but leaves the score at 0.
        Assert.Equal((0, true), (Score, Shown("Explosion")));
        Player.HitNext();
        Assert.Equal(100, Score);
    }

    [Fact]
    public void Gamepad_and_fingers_score_too_and_no_box_takes_a_finger_from_the_sticks()
    {
        StartShooting();
        Headless.Seconds(0.3f);
        Player.Aim(Player.Cards[0]);
        Headless.Seconds(0.2f);
        // With a board aimed at, its box lies round the middle of the screen. The pointer must
        // still find the joystick there, or a finger on the box could not turn the view.
        Assert.Equal("RightJoystick", Scene.Pointers.Hit(Scene.Screen / 2 + new System.Numerics.Vector2(2, 0))!.Name);
        Scene.Input.GamepadFound(0, "Gamepad");
        Scene.Input.Gamepad(0, PadAxis.RightTrigger, 1);
        Headless.Seconds(0.2f);
        // The trigger is let go again so that it doesn't stay pulled during the touches that
        // follow.
        Scene.Input.Gamepad(0, PadAxis.RightTrigger, 0);
        Assert.Equal(100, NextSet().Item1);

        Player.Aim(Player.Cards[0]);
        Headless.Seconds(0.2f);
        var button = Headless.Find("RightFire").WorldPosition;
        for (int touch = 0; touch < 2; touch++)   // the first one brings up the buttons
        {
            foreach (var phase in (PointerPhase[])[PointerPhase.Down, PointerPhase.Up])
            {
                Scene.Input.Pointer(0, phase, new(button.X, button.Y));
                Headless.Seconds(0.1f);
            }
        }
        // Two touches add only 100 points, because the first one merely changes the controls.
        Assert.Equal(200, Score);
    }

    [Fact]
    public void A_hit_in_the_last_frame_clears_the_set_and_none_counts_during_a_pause()
    {
        StartShooting();
        while (Headless.Text("TimeSlider/TimeText") != "00.02") Headless.Run();
        // Turns the digit on the card into its number, as '4' - '0' is 4.
        int number = Player.Cards[0] - '0';
        Hit(number);
        Headless.Seconds(0.5f);
        // The second hit falls into the pause after the cleared set. The score of 100 below shows
        // that only the first one counted.
        Hit(number);
        Assert.True(Shown("Markers/Checker"));
        Assert.Equal((100, "1 - 1", 1, "10.00"), NextSet());
    }

    [Fact]
    public void The_music_that_played_before_returns_after_the_game()
    {
        var music = Application.Current.Part<Sounds>().Music;
        string? before = music.Piece;
        StartShooting();
        Assert.Equal(("menu_loop", "battle_loop"), (before, music.Piece));
        while (Current != State.End) Headless.Run();
        Assert.Equal(before, music.Piece);
    }

    [Fact]
    public void The_ranking_keeps_the_best_five_games_and_takes_a_name_from_the_gamepad()
    {
        StartShooting();
        // Six games give 100, 0, 200, 0, 0 and 100 points. The ranking has room for five, so one
        // of the three games without a hit drops out.
        foreach (int hits in (int[])[1, 0, 2, 0, 0, 1])
        {
            for (int i = 0; i < hits; i++)
            {
                NextSet();
                Hit(Player.Cards[0] - '0');
            }
            while (Current != State.End) Headless.Run();
            EnterName($"Made {hits}");
            Tap(Key.Return);
            Assert.Equal(State.Ready, Current);
        }
        while (Current != State.End) Headless.Run();
        Scene.Input.GamepadFound(0, "Gamepad");
        Headless.Seconds(1);
        Tap(PadButton.A, PadButton.A);
        Click("ScreenKeyboard/Card/Panel/Done");
        Assert.EndsWith("g", Headless.Text("RankingPanel/Name"));
        Assert.Equal(["1 Made 2 200", "2 Made 1 100", "3 Made 1 100", "4 Made 0 0", "5 Made 0 0"], Ranking);
    }

    [Fact]
    public void The_demo_plays_five_sets_a_level_by_keys_and_the_ride_ends_at_once()
    {
        var demo = Scene.Open(nameof(ViewChallengerDemo), UIViewRoot.Instance!.Node).Get<ViewChallengerDemo>()!;
        Headless.Seconds(2.1f);
        for (int set = 0; set < 5; set++)
        {
            Assert.Equal(State.Play, demo.Current);
            // The letter is turned into a key by its distance from 'A': 'A' gives Alpha1, 'B'
            // gives Alpha2.
            var key = Key.Alpha1 + (demo.Node["PlayState/Markers"].Children[^1].Name[0] - 'A');
            // A wrong key comes first, then the right one twice. Five such sets must end at 1000,
            // which is 200 a set.
            Tap(key == Key.Alpha1 ? Key.Alpha2 : Key.Alpha1, key, key);
            Headless.Seconds(0.1f);
        }
        Assert.Equal((State.SpeedUp, 1000), (demo.Current, demo.Source));

        var ride = Scene.Open("ChallengerRideGame", demo.Node).Get<JudgeRide>("Judge");
        var duel = Scene.Open("ChallengerQuickDrawGame", demo.Node).Get<JudgeQuickDraw>()!;
        ride.InitilizeState();
        duel.InitilizeState();
        Headless.Seconds(2.1f);
        Assert.Equal((State.End, "0", State.Play), (ride.Current, Headless.Text("EndState/Sorce"), duel.Current));
    }
}
