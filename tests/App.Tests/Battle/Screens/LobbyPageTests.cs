/*
 * Feeds the lobby page of one player with room announcements and checks the cards it shows and the
 * join events it sends. The constructor brings the player to the lobby; Hear then poses as a
 * machine on the network, Seconds and Use.Run let time pass, and Cards or Rows read the bottom
 * bar. Announcements have to be repeated, because a card goes when its machine has been silent for
 * two seconds, so many waits are chosen to stay under or go over that limit. Said gives the events
 * since the last look, which lets loops count the joins of each round by themselves.
 */
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle.Screens;

public sealed class LobbyPageTests : ScreenTest
{
    const string Columns = "BottomBar/Content";

    /// <summary>
    /// One of two places is taken, so this room can be joined. Tests vary it by "with", which
    /// copies the record and leaves this shared one as it is.
    /// </summary>
    static readonly RoomInfo room = new("ARENA", "Arena", 0, 0, 2, "one", 1) { Players = [("Ada", 1)] };

    public LobbyPageTests() => ToLobby(1);

    /// <summary>
    /// In the order of the bar. A room's card is named after its mode and sender, as in
    /// "Arena[address]"; a mode without a room has a card such as "RaceNode".
    /// </summary>
    string[] Cards => [.. Use.Find(Columns).Children.Where(card => card.Shown).Select(card => card.Name)];

    /// <summary>
    /// The event text is the sender's address, "@@@" and the room's own text, so one test can speak
    /// for several machines.
    /// </summary>
    void Hear(RoomInfo heard, string from = "10.0.0.9") => P[0].Send(EventID_UpdateRoomInfo, $"{from}@@@{heard.GetBaseInfo()}");

    [Fact]
    public void A_card_follows_its_announcements_and_offers_to_join_only_when_that_can_work()
    {
        (RoomInfo Heard, string Card)[] cases =
        [
            (room, "Arena Ada Join"),
            (room with { Players = [("Bo", 1)] }, "Arena Bo Join"),
            (room with { Players = [("Bo", 1), ("Cy", 2)] }, "Arena Bo Cy Room is full"),
            (room with { IsPlaying = true }, "Arena Ada Battle under way"),
            (room with { MaxNum = 9, Players = [.. "abcdefg".Select(name => ($"{name}", 99))] }, "Arena a b c d e f Join"),
        ];
        // Address and Guid stay the same, so each case rewrites the card of the one before. In the
        // last, seven of nine places are taken: the card names only six players but still offers
        // to join.
        foreach (var (heard, card) in cases)
        {
            Hear(heard);
            Assert.Equal(card, Rows(Columns)[0]);
            // One room and the cards of the two other modes; a repeated announcement that opened a
            // second card would make four.
            Assert.Equal(3, Cards.Length);
        }
    }

    [Fact]
    public void A_machine_has_one_card_which_goes_after_two_silent_seconds()
    {
        Hear(room);
        // A mode that the page doesn't know neither opens a card nor replaces the one that this
        // machine already has.
        Hear(room with { Guid = "odd", Mode = "Chess" });
        Seconds(1);
        Hear(room with { Guid = "two", Players = [("Bo", 1)] }, from: "10.0.0.8");
        // The first machine has now been silent for 1.9 seconds and keeps its card. After 0.2 more
        // it is over the limit, while the second, heard a second later, is at 1.1 and stays.
        Seconds(0.9f);
        Assert.Equal(["Arena[10.0.0.9]", "Arena[10.0.0.8]", "RaceNode", "TeamNode"], Cards);
        Seconds(0.2f);
        Assert.Equal(("Arena Bo Join", 3), (Rows(Columns)[0], Cards.Length));
        // Another room from the same machine replaces its card, even under another mode, and the
        // Arena card without a room comes back.
        Hear(room with { Guid = "three", Mode = "Race", Players = [("Bo", 1)] }, from: "10.0.0.8");
        Assert.Equal(["ArenaNode", "Race[10.0.0.8]", "TeamNode"], Cards);
        Assert.Equal("Race Bo Join", Rows(Columns)[1]);
        Seconds(2.1f);
        Assert.Equal(["ArenaNode", "RaceNode", "TeamNode"], Cards);
    }

    [Fact]
    public void A_room_on_two_networks_has_one_card_and_a_copy_of_it_on_one_network_hides_nothing()
    {
        for (int i = 0; i < 10; i++)
        {
            Hear(room with { IsPlaying = true }, from: "10.0.0.66");
            // Last heard at 2.0 seconds. Round i is checked at (i + 1) / 2 seconds, so the card is
            // still there at 4.0 (i = 7) and gone at 4.5 (i = 8).
            if (i < 5) Hear(room);
            Hear(room with { Players = [("Bo", 1)] }, from: "192.168.1.9");
            Seconds(0.5f);
            // All three senders use the same Guid. The two on one network each get a card, while
            // the one on the other network counts as a room already shown and gets none.
            string[] expected = i < 8 ? ["Arena Ada Battle under way", "Arena Ada Join"] : ["Arena Ada Battle under way"];
            Assert.Equal(expected, Rows(Columns)[..^2]);
        }
        Seconds(2.1f);
        Hear(room with { Guid = "two" }, from: "192.168.1.9");
        // The last call gives the machine on the other network a Guid that is already on show
        // here, so its card for "two" goes and no new one comes.
        Hear(room with { Guid = "three" });
        Hear(room with { Guid = "three" }, from: "192.168.1.9");
        Assert.Equal(["Arena[10.0.0.9]", "RaceNode", "TeamNode"], Cards);
    }

    [Fact]
    public void Many_rooms_keep_their_size_and_places_and_all_can_be_reached()
    {
        string[] modes = ["Arena", "Arena", "Team"];
        void HearAll(int count, int silent = -1)
        {
            for (int i = 0; i < count; i++)
                if (i != silent) Hear(room with { Guid = $"{i}", Mode = modes[i % 3], Players = [($"P{i}", i % 8)] }, from: $"10.0.0.{i}");
        }

        string[] Names() => [.. Rows(Columns).Select(card => card.Split(' ')[1])];

        HearAll(12);
        Use.Run(2);
        Assert.Equal([.. Enumerable.Range(0, 12).Select(i => $"P{i}"), "Race"], Names());
        Assert.All(Use.Find(Columns).Children.Where(card => card.Shown), card => Assert.Equal(576, card.Width, 1f));

        for (int i = 0; i < 5; i++)
        {
            Seconds(0.5f);
            // The fifth room has been silent for over two seconds by the end. The last card, P11,
            // fills its gap, so the others needn't move.
            HearAll(12, silent: 4);
        }
        Assert.Equal(["P0", "P1", "P2", "P3", "P11", "P5", "P6", "P7", "P8", "P9", "P10", "Race"], Names());

        // Less than two seconds, or the rooms would be gone before the keys are pressed.
        Seconds(1.5f);
        Use.Tap(Key.Down);
        for (int i = 0; i < 10; i++) Use.Tap(Key.Right);
        // Ten cards of width 576 lie before this one, so the bar has to scroll along with the
        // focus.
        Assert.InRange(Use.Find("Arena[10.0.0.10]").ScreenBounds.High.X, 0, Use.Scene.Screen.X);
        Use.Tap(Key.Return);
        Assert.StartsWith("10.0.0.10 ", Assert.Single(P[0].Said(EventID_UI2EnterRoom)));
    }

    [Fact]
    public void Nobody_joins_the_room_that_has_just_come_in_the_place_of_another()
    {
        (RoomInfo Heard, string Next)[] cases =
        [
            (room with { MaxNum = RoomInfo.Closed }, "10.0.0.8"),
            (room with { Guid = "new", Mode = "Race" }, "10.0.0.8"),
            (room with { Guid = "new" }, "10.0.0.9"),
        ];
        // In each case another room takes the place of the focused card: the neighbour moves up
        // when the room closes or changes its mode, and a new room of the same mode stays where
        // the old one was.
        foreach (var (heard, next) in cases)
        {
            Hear(room);
            Hear(room with { Guid = "two" }, from: "10.0.0.8");
            // Lets both cards settle first, so that a refused join is due to the swap alone, yet
            // stays under the two silent seconds.
            Seconds(1.6f);
            float place = Use.Find("Arena[10.0.0.9]").ScreenBounds.Low.X;
            P[0].In(() => Use.Scene.Focus.Set(Use.Find("Arena[10.0.0.9]/Button").Get<Button>()));
            Hear(heard);
            Use.Run(2);
            Use.Tap(Key.Return);
            var card = Use.Find(Columns).Children.First(card => card.Shown && card.ScreenBounds.Low.X == place);
            Assert.EndsWith($"[{next}]", card.Name);
            // Pressed directly as well, since Enter does nothing anyway if the focus has moved
            // elsewhere.
            card["Button"].Get<Button>()!.Press();
            Seconds(0.6f);
            Assert.Empty(P[0].Said(EventID_UI2EnterRoom));
            // Silence clears the bar for the next case.
            Seconds(2.5f);
        }
        Seconds(2);
        Hear(room);
        Use.Run(2);
        Use.Click("Arena[10.0.0.9]/Button");   // nobody can have meant another
        Assert.Single(P[0].Said(EventID_UI2EnterRoom));
    }

    [Fact]
    public void A_room_that_opens_where_one_has_just_closed_waits_and_one_that_is_heard_again_does_not()
    {
        (RoomInfo Next, string From, int Joined)[] cases =
            [(room with { Guid = "two" }, "10.0.0.8", 0), (room, "192.168.1.9", 1), (room, "10.0.0.9", 1)];
        // A room is known again by its Guid: "two" in the place of the closed room has to wait,
        // but "one" can be joined at once, even from another address.
        foreach (var (next, from, joined) in cases)
        {
            Hear(room);
            Use.Run(2);
            Hear(room with { MaxNum = RoomInfo.Closed });
            Seconds(0.5f);
            // With this battle version the join event is still sent, but the player stays in the
            // lobby, so the next round can go on.
            Hear(next with { BattleVersion = 2 }, from);
            Use.Run(2);
            Use.Click($"Arena[{from}]/Button");
            Assert.Equal(joined, P[0].Said(EventID_UI2EnterRoom).Length);
            P[0].In(InfoShow.ClosePrompt);
            Seconds(3);
        }
    }

    [Theory]
    [InlineData(1920, "Team"), InlineData(1920, "Arena", "Race", "Team"), InlineData(3840, "Arena", "Arena", "Team", "Arena")]
    public void A_stranger_who_comes_and_goes_keeps_nobody_out(int width, params string[] modes)
    {
        Use.Scene.Resize(width, 1080);
        for (int half = 0; half < 16; half++)
        {
            // Heard every 0.6 seconds, so these rooms never fall silent.
            foreach (var (i, mode) in modes.Index()) Hear(room with { Guid = $"{i}", Mode = mode, BattleVersion = 2 }, from: $"10.0.0.{i}");
            // The stranger opens in even rounds and closes in odd ones, with a new Guid for each
            // pair. In round 5 it closes room "2", and of three modes the third is pressed; that
            // press must still count.
            Hear(room with { Guid = $"{half / 2}", MaxNum = half % 2 == 0 ? 2 : RoomInfo.Closed }, from: "10.0.0.99");
            Seconds(0.6f);
            int choice = half % modes.Length;
            Use.Find($"{modes[choice]}[10.0.0.{choice}]/Button").Get<Button>()!.Press();
            Assert.Single(P[0].Said(EventID_UI2EnterRoom));
            P[0].In(InfoShow.ClosePrompt);
        }
    }

    [Fact]
    public void When_the_room_in_focus_fills_up_Enter_joins_no_other()
    {
        Hear(room);
        Hear(room with { Guid = "two" }, from: "10.0.0.8");
        Use.Run(2);
        // The other card has the focus first, so a page that went back to the earlier focus would
        // join it and fail.
        foreach (string card in (string[])["Arena[10.0.0.9]", "Arena[10.0.0.8]"])
            P[0].In(() => Use.Scene.Focus.Set(Use.Find($"{card}/Button").Get<Button>()));
        Hear(room with { Guid = "two", IsPlaying = true }, from: "10.0.0.8");
        Use.Tap(Key.Return);
        Assert.Empty(P[0].Said(EventID_UI2EnterRoom));
    }

    [Fact]
    public void Cards_fit_the_window_after_it_has_changed_its_shape()
    {
        foreach (var (width, height) in ((int, int)[])[(1024, 768), (1280, 720), (2520, 720)])
        {
            Use.Scene.Resize(width, height);
            Hear(room);
            Use.Run(3);
            var join = Use.Find("Arena[10.0.0.9]/Button").ScreenBounds;
            // The range follows the window: up to 96 at a height of 768, and up to 90 at 720.
            Assert.InRange(join.Low.Y, 1, height / 8f);
        }
    }

    [Fact]
    public void A_simulated_robot_says_what_it_cannot_do_and_opens_no_race()
    {
        List<string> toasts = [];
        P[0].In(() =>
        {
            Toast.ToastAction = (text, _) => toasts.Add(text);
            GlobeValue.IsSimulator = true;
        });
        Choose("CreateRace");
        Assert.Equal("The simulated robot can’t do that", Assert.Single(toasts));
        Assert.True(Shown("LobbyPanel"));

        P[0].Create();
        Seconds(1);
        Use.Tap(Key.Escape);
        ToPlay();
        Until(() => Shown("QuitButton"), seconds: 6);
        P[0].In(() => GlobeValue.IsSimulator = false);   // which is meant for the next cockpit
        foreach (var key in (Key[])[Key.F, Key.Q]) Use.Tap(key);
        // One from the lobby and two from the keys, although the flag is off by then: the cockpit
        // goes by the value from when it opened.
        Assert.Equal(3, toasts.Count);
    }

    [Fact]
    public void A_double_click_asks_once()
    {
        Hear(room with { BattleVersion = 2 });
        Seconds(1.6f);
        var join = Use.Find("Arena[10.0.0.9]/Button").Get<Button>()!;
        join.Press();
        join.Press();
        // The address, then the room's text, which ends with the battle version 2 that was
        // announced.
        Assert.Equal(["10.0.0.9 ARENA Arena 0 0 2 1 False one 2"], P[0].Said(EventID_UI2EnterRoom));
    }
}
