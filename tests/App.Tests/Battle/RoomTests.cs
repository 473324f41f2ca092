/*
 * Checks the life of a room: its announcements, taking seats, refusals, the countdown to a match,
 * and the ways in which a host or guest can be lost. Contestants run as separate applications, and
 * a test steers them by events and then waits with Seconds or Until for the others to notice.
 * Until also returns the time it took, which several tests use to pin down a timeout. Many tests
 * set a network delay, so messages cross on their way as they would between real devices. The last
 * test swaps in a recording floor to see which robot messages are relayed.
 */
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.SystemBattle;

namespace App.Tests.Battle;

/// <summary>Finding, joining and losing rooms, and starting a match.</summary>
public class RoomTests : BattleTest
{
    [Fact]
    public void A_room_is_on_the_air_until_its_module_stops()
    {
        ToLobby(2);
        P[0].Create();
        Seconds(2.2f);
        string[] heard = P[1].Said(EventID_UpdateRoomInfo);
        string guid = P[1].Heard!.Guid;
        // Four or five announcements in 2.2 s mean one about every half second.
        Assert.InRange(heard.Length, 4, 5);
        Assert.All(heard, text => Assert.Equal($"10.0.0.1@@@ARENA@@@Arena@@@0@@@1@@@6@@@False@@@0@@@P0@@@3@@@{guid}@@@1@@@\0", text));

        // A room of another battle version is turned down in the lobby, with a different message
        // for each direction, and the player stays where it was.
        P[1].Join(P[1].Heard! with { BattleVersion = 2 });
        Assert.True(P[1].Shows("battle_lobby_version_mismatch_lower"));
        P[1].Send(EventID_UI2EnterRoom, "10.0.0.1", "ARENA", "Arena", 0, 0, 6, 1, false);
        Assert.True(P[1].Shows("battle_lobby_version_mismatch_higher"));
        Assert.Equal(State.Lobby, P[1].State);

        P[0].Ready();
        Until(() => P[1].Heard!.IsPlaying, seconds: 3.5);
        P[0].Send(CommonEventID.Event_Logic_EnterMenu);
        Seconds(0.1f);
        Assert.Equal(RoomInfo.Closed, P[1].Heard!.MaxNum);
        // Clearing what was last heard makes any later announcement visible: after the closing one
        // there must be silence.
        P[1].Heard = null;
        Seconds(2);
        Assert.Null(P[1].Heard);
        // Listening on the battle port succeeds only if the stopped room has given it back.
        Assert.NotNull(P[0].App.Machine.Listen("", P[0].In(() => Configuration.Current.BattlePort)));
    }

    [Fact]
    public void Seats_get_free_colours_and_the_hosts_settings_and_parameters()
    {
        Testbed.Network.Delay = (0.03, 0.07);
        ToLobby(4);
        // Saved before the room is created, so that the host opens it with these values and the
        // guests have to receive them.
        P[0].In(() => new BattleParamEntity { KillScore = 200, VertigoTime = 0.25f }.SaveToCacheAndFile());
        P[0].Create();
        Join(P[1], P[0]);
        // Changed between two joins, so P[2] and P[3] must be given the current settings on
        // arrival rather than hear of a change.
        SetRoom(minutes: 5, armor: 7, gun: 0, speed: 2);
        Join(P[2], P[0]);
        P[1].Leave();
        Seconds(0.5f);
        Join(P[3], P[0]);
        Seconds(1);

        foreach (var player in new[] { P[0], P[2], P[3] })
        {
            // Seats are listed in the order of arrival, while the colour is the lowest free one:
            // P3 comes after P2 but gets colour 1, which P1 has left behind.
            Assert.Equal([("P0", 0, 0, true), ("P2", 2, 2, false), ("P3", 1, 1, false)],
                player.Manager.Seats.Cast<ColoredSeat>().Select(seat => (seat.PlayerName, seat.ColorID, seat.TeamID, seat.IsHost)));
            Assert.Equal($"{player == P[0]} 5 7 0 2", player.Said(BattleArenaEventID.EventID_UpdateRoomUI)[^1]);
            // The table holds thousandths and hundreds: 5 minutes are 300000, armor 7 is 700, and
            // the vertigo time of 0.25 s is 250.
            Assert.StartsWith("14,1001,0,1002,0,1003,300000,1004,700,1005,100,1006,1,1007,8,", player.In(() => GameRules.Match.Table));
            Assert.Contains(",1501,250,", player.In(() => GameRules.Match.Table));
            Assert.Equal(200, player.In(() => new BattleParamEntity().KillScore));
        }
        Assert.Equal(["P3", "P2", "P0"], P[1].Heard!.Players.Select(player => player.Name));
        Assert.Null(P[1].In(() => BattleData.Find(BattleData.LocalPlayerData)));

        List<byte[]> packets = [];
        P[0].App.Machine.Sent += (_, packet) => packets.Add(packet);
        P[0].In(() => P[0].Manager.Seats.Cast<ColoredSeat>().Last().ColorID = 3);
        Seconds(0.1f);
        // Pins the bytes that a single changed value takes on the wire. The leading 7 matches the
        // number of bytes after it and the last byte is the new colour. Other messages may share
        // the packet, so it is searched for rather than compared whole.
        byte[] message = [7, (byte)NetMessage.Values, (byte)P[3].Seat!.NetId, 0x80, 0x10, 0x80, 0x10, 0x03];
        Assert.Contains(packets, packet => packet.AsSpan().IndexOf(message) >= 0);
    }

    [Fact]
    public void Who_finds_no_place_is_told_once_and_has_a_working_lobby()
    {
        Testbed.Network.Delay = (0.03, 0.03);
        ToLobby(3);
        P[0].Create(seats: 2);
        Until(() => P[1].Heard is not null, seconds: 1);
        var room = P[1].Heard!;

        // Both connect while there is a seat; only one can have it
        P[1].Join(room);
        P[2].Join(room);
        Seconds(3);
        Assert.Equal((State.Room, State.Lobby), (P[1].State, P[2].State));
        P[2].Join(room);
        Seconds(3);
        // Two attempts, two refusals: one after connecting when the last seat had just gone, one
        // with the room already full. Neither may also be reported as a network failure.
        Assert.Equal(2, P[2].Said(EventID_AddRoomFailed).Length);
        Assert.False(P[2].Shows("battle_join_room_failed_net"));

        P[2].Join(room with { Ip = "10.0.0.99" });
        // Nobody answers at this address, so the attempt has to end by its timeout of about two
        // seconds.
        Assert.InRange(Until(() => P[2].Shows("battle_join_room_failed_net"), seconds: 3), 1.9, 2.1);

        // On the host's own machine the ports are already taken, which makes creating a room fail.
        // The waiting view must be gone afterwards, and joining must still work.
        P[2].App.Machine = P[0].App.Machine;
        P[2].Create();
        Seconds(1);
        Assert.True(P[2].Shows("battle_create_room_failed"));
        Assert.False(P[2].In(() => UIViewRoot.ViewIsExist(ModuleType.MT_Waitting)));

        P[1].Leave();
        Join(P[2], P[0]);
        Seconds(0.5f);
        Assert.Equal(["P0", "P2"], P[0].Names);
    }

    [Fact]
    public void A_match_starts_once_when_all_stay_ready()
    {
        Testbed.Network.Delay = (0.03, 0.07);
        ToRoom(3);
        // Without its robot P[2] can't become ready, so the other two are held up by it.
        P[2].Robot.Drop();
        Seconds(0.5f);
        P.ForEach(player => player.Ready());
        Seconds(1);
        Assert.True(P[2].Shows("battle_room_connectrobot"));
        Assert.Equal(["False"], P[2].Said(EventID_RoomReadySuccess));

        // With the last one who isn't ready goes the answer that all wait for, so they are asked again
        P[2].Leave();
        Seconds(4);
        Assert.False(P[2].Shows("battle_room_connectrobot"));
        Assert.Empty(P[1].Said(EventID_StartRoomCountdown));
        Assert.Equal(["True", "False"], P[1].Said(EventID_RoomReadySuccess));
        Assert.All(P.Take(2), player => Assert.False(player.Seat!.IsReady));

        P[1].Ready();
        P[0].Ready();
        Seconds(1);
        Assert.Equal(["3"], P[1].Said(EventID_StartRoomCountdown));
        // A player who tries to come in during the countdown is refused.
        P[2].Join(P[2].Heard!);
        Seconds(1);
        Assert.Single(P[2].Said(EventID_AddRoomFailed));
        // Withdrawn about two seconds into a countdown of three, so the start must be called off.
        P[1].Ready(false);
        Seconds(3);
        Assert.Equal(State.Room, P[0].State);

        // This withdrawal reaches the host just after the scene has changed
        P[1].Ready();
        Until(() => P[0].Manager.IsInMatch, seconds: 3.5);
        P[1].Ready(false);
        Until(() => P[0].Plays && P[1].Plays, seconds: 15);
    }

    [Fact]
    public void A_silent_host_is_given_up_once_after_four_to_five_seconds()
    {
        ToRoom(2);
        ToPlay();
        P[0].App.Machine.Cut = true;
        Assert.InRange(Until(() => P[1].State == State.Lobby, seconds: 6), 3, 5);   // the last heartbeat is up to a second old
        // Waits beyond the first notice, since a second one for the same loss would come in this
        // time.
        Seconds(6);
        Assert.Single(P[1].Said(EventID_Disconnect));
        // The host's program runs on with its line cut: for it the guest has gone, so it keeps
        // playing alone.
        Assert.Empty(P[0].Said(EventID_Disconnect));
        Assert.True(P[0].Plays);
        Assert.Equal(["P0"], P[0].Names);

        P[1].Create();
        Until(() => P[1].Seat is not null, seconds: 1);
    }

    [Fact]
    public void A_guest_that_never_loads_the_match_is_sent_away_and_the_others_play()
    {
        ToRoom(3);
        P.ForEach(player => player.Ready());
        Seconds(2.5f);
        // 2.5 s is just short of the end of the three-second countdown. Without known scenes this
        // guest can't follow into the match, and the others wait some 15 s for it before it is
        // sent away.
        P[2].Manager.Room.KnownScenes.Clear();
        Assert.InRange(Until(() => P[2].State == State.Lobby, seconds: 17), 15, 16);
        Until(() => P[0].Plays && P[1].Plays, seconds: 12);
    }

    [Fact]
    public void In_the_background_one_has_left_the_room_and_the_guests_of_a_host_follow()
    {
        ToRoom(2);
        P[0].Send(CommonEventID.EventID_InBackground, true);
        Seconds(0.2f);
        Assert.Equal((State.Lobby, State.Lobby), (P[0].State, P[1].State));
        Assert.Single(P[1].Said(EventID_Disconnect));

        P[1].Send(EventID_UI2BackToMenu);
        Seconds(2);
        Assert.Null(P[1].State);
        Assert.True(P[1].In(() => UIViewRoot.ViewIsExist(ModuleType.MT_Menu) && !UIViewRoot.ViewIsExist(ModuleType.MT_Waitting)));
    }

    [Fact]
    public void A_change_of_wifi_leaves_the_room_once_it_is_confirmed()
    {
        ToRoom(1);
        P[0].Send(CommonEventID.EventID_WifiSSIDChange, "Other");
        // The change alone just brings up a question; the room is left when that is answered with
        // OK.
        Seconds(1);
        Assert.Equal((true, State.Room), (P[0].Shows("battle_can_not_change_network_desc"), P[0].State));
        P[0].App.Headless.Click("InfoShowNode/Card/Panel/OKButton");
        Seconds(0.5f);
        Assert.Equal(State.Lobby, P[0].State);
    }

    /// <summary>
    /// A number must fit into sixteen characters, so a name of full length loses its end: "Sixteen
    /// letters!" is cut to 14 and gets " 2". When the second player leaves, the third keeps its 3,
    /// even through a match and back.
    /// </summary>
    [Theory]
    [InlineData("Player", "Player 2", "Player 3")]
    [InlineData("Sixteen letters!", "Sixteen letter 2", "Sixteen letter 3")]
    public void Players_of_one_name_are_numbered_and_keep_their_numbers(string name, string second, string third)
    {
        ToLobby(3);
        foreach (var player in P) player.In(() => AccountManager.Instance.LumadexProfileModel.name = name);
        P[0].Create();
        Join(P[1], P[0]);
        Join(P[2], P[0]);
        Seconds(0.5f);
        Assert.Equal([name, second, third], P[1].Names);

        ToPlay();
        P[1].Leave();
        P[0].Send(EventID_ReturnToRoom);
        Seconds(2);
        Assert.Equal(State.Room, P[2].State);
        Assert.Equal([name, third], P[2].Names);
    }

    /// <summary>
    /// Stands in for the robots' floor and writes down what the room tells it. Tell is set by
    /// Enter, so a test can send through it only after its player has entered a room.
    /// </summary>
    sealed class Floor : IFloor
    {
        public readonly List<string> Notes = [];
        public IFloor.Tell Tell = null!;

        public void Enter(int peer, IFloor.Tell tell)
        {
            Tell = tell;
            Notes.Add($"enter {peer}");
        }

        public void Introduce(int sender, int playerID, float skillPause) { }
        public void Hear(int sender, ReadOnlySpan<byte> message) => Notes.Add($"{sender}: {Convert.ToHexString(message)}");
        public void Gone(int sender) => Notes.Add($"gone {sender}");
        public void Leave() => Notes.Add("leave");
    }

    [Fact]
    public void The_host_passes_a_robots_message_to_all_others_with_its_sender()
    {
        ToLobby(3);
        // The floors are put in place before anyone enters, as Enter hands over the function for
        // sending. Each assignment runs inside its player's application, because Outside.Current
        // belongs to that one.
        Floor[] floors = [.. P.Select(player => player.In(() => (Floor)(Outside.Current.Floor = new Floor())))];
        P[0].Create();
        Join(P[1], P[0]);
        Join(P[2], P[0]);
        floors[0].Tell([0xA0], reliable: false);
        floors[1].Tell([0xB1, 2], reliable: true);
        Seconds(0.1f);
        P[1].Leave();
        Seconds(0.1f);
        // The guest's message reaches the other guest under sender 1, not under the host's number,
        // and nobody hears its own message back.
        Assert.Equal(["enter 0", "1: B102", "gone 1"], floors[0].Notes);
        Assert.Equal(["enter 1", "0: A0", "leave"], floors[1].Notes);
        Assert.Equal(["enter 2", "0: A0", "1: B102", "gone 1"], floors[2].Notes);
    }
}
