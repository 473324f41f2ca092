/*
 * Lists the pages for following a person, for the challenges and for some sketches of games. The
 * challenges are played by a Marksman: ToCard opens a game's card, ToGame starts it, and HitCards
 * and ToResult bring it to a score or to its end. Hits are sent as events, so no aiming is needed
 * unless a page shows it. Sketches and test views have no way in from the menu and are opened on
 * an empty canvas.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static Wheelhouse.Workbench.Marksman;

namespace Wheelhouse.Workbench;

/// <summary>Following a person, the challenges, and the sketches of games that no menu leads to.</summary>
sealed class ChallengePages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("FollowSearch", use => Follow(use, taps: 0)),
        new("FollowChoose", use => Follow(use, taps: 1)),
        new("Following", use => Follow(use, taps: 2)),
        new("FollowingThumbs", use =>
        {
            Follow(use, taps: 2);
            use.Press("LeftJoystick");
            use.Move(0, new(0, 60));
        }),
        new("FollowGamepad", use =>
        {
            Follow(use, taps: 0);
            // The gamepad has to be announced before its axis moves, as the movement refers to it
            // by number.
            use.Scene.Input.GamepadFound(0, "Gamepad");
            use.Scene.Input.Gamepad(0, PadAxis.RightX, 0.4f);
            use.Seconds(0.2f);
        }),
        new("ChallengeCards", use => ToCard(use, Race)) { Parts = ["GameCard"] },
        new("ChallengeCardShooting", use => ToCard(use, Shooting)),
        new("ChallengeGuideShooting", use => ToGuide(use, Shooting)),
        new("ChallengeGuideRace", use => ToGuide(use, Race)),
        new("ChallengeCountdown", use =>
        {
            ToCard(use, Shooting);
            // Presses the card's own button instead of calling ToGame, so that the page stops in
            // the countdown.
            use.Choose($"{Shooting}/Body/ExpendPanel/Start");
            use.Seconds(1.2f);
        }),
        new("ChallengeShooting", use =>
        {
            var player = ToGame(use, Shooting);
            HitCards(use, player, 10);
            // Aims after the hits, because each hit can change which cards are up.
            player.Aim(player.Cards[0]);
            use.Seconds(0.2f);
        }),
        new("ChallengeBursts", use =>
        {
            ToGame(use, Shooting).Aim('1');
            // The first shot falls after 0.7 seconds, so the wait of 0.85 ends 0.15 seconds into
            // the burst.
            use.Scene.Tasks.Run(KeepFiring(use.Find("Judge/PlayState").Get<LevelPlay>()!));
            use.Seconds(0.85f);
        }),
        new("ChallengeSpeedUp", use =>
        {
            HitCards(use, ToGame(use, Shooting), 3);
            use.Seconds(2);
        }),
        new("ChallengeResult", use => ToResult(use, ToGame(use, Shooting), hits: 2)),
        new("ChallengeRanking", use =>
        {
            var player = ToGame(use, Shooting);
            foreach (var (name, hits) in ((string, int)[])[("Milena", 2), ("Jonas", 0), ("Sascha", 1)])
            {
                // From the second round on, the game stands at its end and has to be started again
                // before cards can be hit.
                if (player.Judge.Current == Judge.State.End) use.Choose("EndState/Again");
                ToResult(use, player, hits);
                use.Type(name);
                use.Tap(Key.Return);
            }
            use.Seconds(0.5f);
        }),
        new("ChallengeRace", use =>
        {
            ToGame(use, Race);
            // Goes through the digits one by one: first 2, then 1, each after a pause for the race
            // to move on.
            foreach (char number in "21")
            {
                use.Seconds(2.3f);
                Hit(number);
            }
            use.Seconds(1);
        }),
        new("ChallengeDemo", use => Open(use, nameof(ViewChallengerDemo), seconds: 4)),
        new("ChallengeRide", use => StartSketch(use, "ChallengerRideGame")),
        new("ChallengeQuickDraw", use => StartSketch(use, "ChallengerQuickDrawGame")),
        new("MarkerBoxes", use =>
        {
            Open(use, nameof(VisionTest), seconds: 0);
            var area = use.Scene.Open("MarkerDebugPanel", use.Find(nameof(VisionTest)));
            var wrong = use.Scene.Open(nameof(MarkerRect), area);
            wrong.Active = true;
            wrong.Get<MarkerRect>()!.SetPose(new(0.32f, 0), new(0.12f, 0.21f), area.Size);
            // Info packs two numbers: 20 in the lower 16 bits and 150 above them, which makes
            // 9830420.
            List<ZylVisionRect> seen = [new() { X = 0.3f, Y = 0.5f, Width = 0.12f, Height = 0.21f, Info = 20 + (150 << 16) }];
            EventMachine.SendEvent(CommonEventID.Event_UIView_MarkerDebugrect, seen);
            use.Seconds(0.3f);
        }),
    ];

    /// <summary>Leads from the start into following. The first tap chooses the person in the middle, the second one follows.</summary>
    public static void Follow(Headless use, int taps)
    {
        CockpitPages.ToCockpit(use);
        use.Tap(Key.F);
        use.Seconds(1);
        for (int i = 0; i < taps; i++)
        {
            use.Tap(Key.Return);
            // Waits 1 second after the first tap and 3 after the second, as following takes longer
            // to show than choosing.
            use.Seconds(1 + 2 * i);
        }
    }

    /// <summary>
    /// Returns the player so that the page can go on with the same game, its cards and its judge.
    /// </summary>
    public static Marksman ToGame(Headless use, string card)
    {
        var player = ToCard(use, card);
        player.Start(card);
        use.Seconds(0.3f);
        return player;
    }

    static Marksman ToCard(Headless use, string card)
    {
        CockpitPages.ToCockpit(use);
        var player = new Marksman(use);
        player.OpenCard(card);
        return player;
    }

    static void ToGuide(Headless use, string card)
    {
        ToCard(use, card);
        use.Choose($"{card}/Body/Guide");
    }

    /// <summary>
    /// Runs on until the judge reports the end, with no limit of its own, so the game must be one
    /// whose time runs out. With 0 hits it just waits.
    /// </summary>
    static void ToResult(Headless use, Marksman player, int hits)
    {
        HitCards(use, player, hits);
        while (player.Judge.Current != Judge.State.End) use.Run();
        use.Seconds(1);
    }

    /// <summary>Scores without aiming.</summary>
    static void HitCards(Headless use, Marksman player, int count)
    {
        // Waits for a card before each hit and reads the cards anew, since the one that was hit
        // may be gone. The game must be running, or no card would come.
        for (int i = 0; i < count; i++)
        {
            while (player.Cards.Length == 0) use.Run();
            Hit(player.Cards[0]);
        }
    }

    /// <summary>One burst after the other, in a game whose time never runs out.</summary>
    static IEnumerator<Wait> KeepFiring(LevelPlay levels)
    {
        // Never ends by itself; it runs beside the page as a task. Each round resets the level and
        // switches its node off and on before playing it, so that every burst starts from the same
        // state.
        while (true)
        {
            yield return Wait.Seconds(0.7f);
            levels.Reset();
            levels.Node.Active = false;
            levels.Node.Active = true;
            levels.Play(static _ => { });
            EventMachine.SendEvent(CommonEventID.Event_RobotFire, 1);
        }
    }

    /// <summary>
    /// Turns a digit character into its number, '7' into 7, and asks for the marker's id; other
    /// characters would give a number outside 0 to 9.
    /// </summary>
    static void Hit(char number) =>
        EventMachine.SendEvent(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, World.MarkerIds.Digit(number - '0'));

    static Node Open(Headless use, string template, float seconds)
    {
        var page = use.Scene.Open(template, use.ToEmptyCanvas());
        use.Seconds(seconds);
        return page;
    }

    static void StartSketch(Headless use, string template)
    {
        // Single throws unless the template holds exactly one judge. The judge is started by hand
        // here, as no menu does it.
        Open(use, template, seconds: 0).GetAll<PrototypeJudge>().Single().InitilizeState();
        use.Seconds(3);
    }
}
