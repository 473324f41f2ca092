/*
 * Lets a guest or a host send what it has no right to send, and checks that the honest machines
 * keep their view of the room. ChangesNothing compares two snapshots from Room around each
 * attempt, together with the number of messages the judge logged as dropped. Forge sends hand-made
 * messages past the sender's own checks, while Cmd calls go the usual way. Cases share one match,
 * so offences and notices left by one step bear on the next.
 */
using System.Numerics;
using System.Text;
using Wheelhouse;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Battle.BattlePublicScreenInfoType;
using static Wheelhouse.Battle.SystemBattle;

namespace App.Tests.Battle;

/// <summary>What a guest or a host may try. P1 is the hostile guest; P2 watches.</summary>
public class HostilePeerTests : BattleTest
{
    /// <summary>
    /// Gives only the kind; the caller adds the fields in the order the receiver reads them, and
    /// Forge adds the frame.
    /// </summary>
    static NetWriter Message(NetMessage kind) => new NetWriter().Put(kind);

    /// <summary>
    /// An offence is known here by its log line, so the tests depend on that wording.
    /// </summary>
    static int Offences(Contestant player) => player.App.Log.Count(line => line.Contains("dropped a message"));

    /// <summary>All that the honest machines know of the room.</summary>
    string Room() => string.Join('\n', new[] { P[0], P[2] }.SelectMany(player => player.In(() => new[]
    {
        $"{player.State} {GameRules.Match.Table} {ControllerFactory.IsSimulated}",
        string.Join(';', player.Manager.Seats.Cast<BattleLobbyPlayerArena>().Select(s =>
            (s.PlayerName, s.IsHost, s.IsReady, s.ID, s.TeamID, s.TeamNum, s.ColorID, s.AvatarID, s.GetTime, s.GetArmor))),
        string.Join(';', player.Manager.Room.All<BattlePlayerArena>().Select(p =>
            (p.ID, p.TeamNum, p.Name, p.AvaterID, p.ColorID, p.HP, p.MaxHP, p.Score))),
        string.Join(';', player.Said(EventID_PublicScreenInfo)),
    })));

    /// <summary>
    /// With 0 offences an attempt must be passed over in silence, with 1 it must also be logged as
    /// dropped. Room takes the notices it reads, so a notice that an attempt causes shows up as a
    /// difference. The name is compared only so that a failure tells which case it was.
    /// </summary>
    void ChangesNothing(Contestant judge, params (string Case, int Offences, Action Try)[] cases)
    {
        foreach (var (name, offences, attempt) in cases)
        {
            var before = (name, Room(), Offences(judge) + offences);
            P[1].In(attempt);
            // Gives the message time to arrive and any change time to reach P[2].
            Seconds(0.2f);
            Assert.Equal(before, (name, Room(), Offences(judge)));
        }
    }

    [Fact]
    public void A_guest_speaks_only_for_its_own_seat_and_is_sent_away_at_its_tenth_offence()
    {
        ToRoom(3);
        var seat = (BattleLobbyPlayerArena)P[1].Seat!;
        uint hostSeat = P[0].Seat!.NetId;
        const int ChangeTeam = 1, SetSimulatorForAll = 5;
        seat.CmdUpdatePlayerInfo("P1", false, false, 1, 4);
        // Nine of these cases count as offences, one short of the ten that end the connection, so
        // adding or removing one shifts the last step of this test.
        ChangesNothing(P[0],
            ("host flag, readiness and team", 0, () => seat.CmdUpdatePlayerInfo("P1", true, true, 0, 4)),
            ("ready unasked", 0, () => seat.CmdSetReady(true)),
            ("id", 0, () => seat.CmdChangeID(9)),
            ("team count", 0, () => seat.CmdChangeTeamNum(2)),
            ("colour", 0, () => P[1].Send(EventID_UI2RoomChangeTeam, 2)),
            ("time", 0, () => seat.CmdSetTime(9)),
            ("armour", 0, () => seat.CmdSetArmor(1)),
            ("an old loaded", 0, () => P[1].Forge(0, Message(NetMessage.Loaded).Put(0))),
            ("avatar out of range", 1, () => seat.CmdUpdatePlayerInfo("X", false, false, 1, -7)),
            ("host call", 1, () => P[1].Forge(0, Message(NetMessage.HostCall).Put(seat.NetId).Put(SetSimulatorForAll).Put(true))),
            ("host call as command", 1, () => P[1].Forge(0, Message(NetMessage.Command).Put(seat.NetId).Put(SetSimulatorForAll).Put(true))),
            ("spawn", 1, () => P[1].Forge(0, Message(NetMessage.Spawn).Put(99).Put(1).Put("Heartbeat"))),
            ("scene change", 1, () => P[1].Forge(0, Message(NetMessage.Scene).Put(2).Put("BattleScene"))),
            ("foreign object", 1, () => P[1].Forge(0, Message(NetMessage.Command).Put(hostSeat).Put(ChangeTeam).Put(3))),
            ("too short", 1, () => P[1].Forge(0, Message(NetMessage.Command).Put(seat.NetId).Put(ChangeTeam))),
            ("too long", 1, () => P[1].Forge(0, Message(NetMessage.Command).Put(seat.NetId).Put(ChangeTeam).Put(1).Put(1))),
            ("long robot message", 1, () => P[1].Forge(0, Message(NetMessage.Floor).Put(new string('x', 64)))));

        // Brackets in a name are replaced, not refused: both become underscores, and the message
        // costs no offence.
        P[1].In(() => seat.CmdUpdatePlayerInfo("A]Score[9999", false, false, 1, 4));
        Seconds(0.2f);
        Assert.Equal(["P0", "A_Score_9999", "P2"], P[2].Names);

        // Sent without Forge, and so without a proper frame. This is the tenth offence, after
        // which P[1] is back in the lobby.
        P[1].Line.Send(0, [200, 1, 2, 3], reliable: true);
        Seconds(0.2f);
        Assert.Equal(State.Lobby, P[1].State);
        Assert.Equal(["P0", "P2"], P[2].Names);
    }

    [Fact]
    public void A_guest_speaks_only_for_its_own_robot()
    {
        ToRoom(4);
        ToPlay();
        var player = (BattlePlayerArena)P[1].Player!;
        // Read before P[3] leaves, for the late command below, which is no offence although its
        // object is gone.
        uint gone = P[3].Player!.NetId;
        P[3].Leave();
        Seconds(0.2f);
        // Also empties the notices. Left there, they would be in the first snapshot but not in the
        // second, and the first case would fail.
        Assert.All(P.Take(3), honest => Assert.StartsWith("Left P3 ", Assert.Single(honest.Said(EventID_PublicScreenInfo))));
        // Eight of these are offences, so P[1] stays below ten and can go on to the damage reports
        // below.
        ChangesNothing(P[0],
            ("id", 0, () => player.CmdSetID(0)),
            ("team count", 0, () => player.CmdSetTeamNum(2)),
            ("name", 0, () => player.CmdSetName("P0")),
            ("colour", 0, () => player.CmdSetColorID(0)),
            ("a knock-out", 0, () => player.CmdRobotKilled(0)),
            ("damage", 0, () => player.CmdDamageDone(5000)),
            ("late command", 0, () => P[1].Forge(0, Message(NetMessage.Command).Put(gone).Put(0))),
            ("NaN", 1, () => player.CmdSetHP(float.NaN)),
            ("health out of range", 1, () => player.CmdSetMaxHP(1e30f)),
            ("negative damage", 1, () => player.CmdDamageDone(-100)),
            ("unknown attacker", 1, () => player.CmdSetDamageDone(99, 100)),
            ("unknown state", 1, () => player.CmdSetState((BattlePlayer.state)77)),
            ("another's notice", 1, () => player.CmdSycnPublicScreenInfo_One(GetSkillA, 0)),
            ("the referee's notice", 1, () => player.CmdSycnPublicScreenInfo_Two(Kill, 1, 1)),
            ("a simulated robot", 1, player.CmdSpawnRobot));
        Assert.All(P.Take(3), honest => Assert.True(honest.Plays));

        // A friend gets no more for its hits than the rules let a gun do in eight seconds and since, six shots in each, and one knock-out
        P[1].In(() =>
        {
            // P[1] reports itself down and then credits P[2] with ten million in damage.
            player.CmdSetHP(0);
            for (int i = 0; i < 100; i++) player.CmdSetDamageDone(2, 100_000);
        });
        Seconds(0.5f);
        var friend = (BattlePlayerArena)P[2].Player!;
        // Eight seconds of six shots are 48, at 100 each 4800; the upper bound leaves four more
        // shots for the time since.
        Assert.InRange(friend.DamageDone, 4800, 5200);
        Assert.Equal(1, friend.KillCount);
    }

    [Fact]
    public void A_guests_robot_cannot_shoot_in_another_players_name()
    {
        ToRoom(3);
        ToPlay();
        byte[] buffer = new byte[IFloor.LongestMessage];
        // The first message claims to come from player 2, the second is a hit on player 0 that
        // should then count for player 2.
        FloorMessage[] forged =
        [
            new(FloorMessageKind.State) { Sequence = 200, PlayerID = 2, Pose = new() { Rotation = Quaternion.Identity } },
            new(FloorMessageKind.Hit) { Gun = ZylGunType.Infrared, Plate = 1, Target = 0 },
        ];
        P[1].In(() =>
        {
            foreach (var message in forged)
            {
                var packet = Message(NetMessage.Floor);
                // The buffer is shared, so each packet is sent before the next message is written
                // into it.
                packet.Write(message.Write(buffer));
                P[1].Forge(0, packet);
            }
        });
        Seconds(1);
        // The hit counts, but for P[1], whose line it came over, and not for the player it named.
        Assert.Equal([0, 100, 0], P.Select(player => ((BattlePlayerArena)player.Player!).DamageDone));
    }

    [Fact]
    public void A_guest_beams_skills_no_faster_than_a_player_gets_them()
    {
        ToRoom(2);
        ToPlay();
        const int Vertigo = 1102;
        var beam = Message(NetMessage.Floor);
        beam.Write(new FloorMessage(FloorMessageKind.SkillBeam) { Skill = Vertigo, Target = 0 }.Write(new byte[IFloor.LongestMessage]));
        for (int i = 0; i < 60; i++)
        {
            P[1].In(() => P[1].Forge(0, beam));
            Seconds(0.2f);
        }
        // Sixty beams are sent. Those at about 0, 3, 6 and 9 seconds get through, and perhaps one
        // more at the end.
        Assert.InRange(P[0].Said(EventID_UI2PublicScreenInfo).Length, 4, 5);   // in 12 s, with 3 s between two skills
    }

    [Fact]
    public void A_guest_checks_what_its_host_sends()
    {
        ToRoom(3);
        uint seat = P[2].Seat!.NetId;
        // Name and Color are bits of the mask that tells which values follow; Guest is the peer
        // number of P[2] on the host's line.
        const int Name = 1, Color = 0x800, Guest = 2;
        // The judge is now the guest P[2]. In the last case the name B is fine and the colour is
        // not: the whole message must be dropped, or the snapshot would show the new name.
        ChangesNothing(P[2],
            ("unknown scene", 1, () => P[0].Forge(Guest, Message(NetMessage.Scene).Put(2).Put("Menu"))),
            ("unknown template", 1, () => P[0].Forge(Guest, Message(NetMessage.Spawn).Put(99).Put(0).Put("ViewMenu"))),
            ("unknown object", 1, () => P[0].Forge(Guest, Message(NetMessage.Destroy).Put(99))),
            ("another's seat", 1, () => P[0].Forge(Guest, Message(NetMessage.Own).Put(P[0].Seat!.NetId))),
            ("unsafe name", 1, () => P[0].Forge(Guest, Message(NetMessage.Values).Put(seat).Put(Name).Put("A]B").Put(Name))),
            ("a good name with a bad colour", 1, () =>
                P[0].Forge(Guest, Message(NetMessage.Values).Put(seat).Put(Name | Color).Put("B").Put(Name | Color).Put(8))));
    }

    [Fact]
    public void Random_bytes_on_both_ports_leave_room_and_lobby_working()
    {
        ToRoom(2);
        ToLobby(1);
        // The fixed seed repeats the same bytes in each run, so a failure can be reproduced.
        var (stranger, random) = (Testbed.Network.Add(), new Random(7));
        var ports = P[0].In(() => Configuration.Current);
        using var air = stranger.OpenAir("", ports.RoomPort);
        byte[] real = Encoding.UTF8.GetBytes(P[2].Heard!.GetBaseInfo());
        for (int round = 0; round < 30; round++)
        {
            // A new line in each round keeps the test going when the host has closed the one
            // before.
            using var line = stranger.Connect(P[0].App.Machine.Address, ports.BattlePort);
            for (int i = 0; i < 10; i++)
            {
                byte[] bytes = new byte[random.Next(2, 30)], damaged = [.. real];
                random.NextBytes(bytes);
                // The first byte gives the length of the rest and the second a kind from 0 to 11.
                // Purely random bytes would mostly fail at the frame.
                if (i % 2 == 0) (bytes[0], bytes[1]) = ((byte)(bytes.Length - 1), (byte)random.Next(12));   // well framed, to get further
                line.Send(0, bytes, reliable: i != 0);
                // One byte of a real announcement is overwritten, so it stays close to valid.
                damaged[random.Next(damaged.Length)] = bytes[^1];
                air.Announce(i % 2 == 0 ? bytes : damaged);
            }
            Seconds(0.05f);
        }
        // P[2] was in the lobby all along, so joining shows that both its room list and the host's
        // port still work.
        Join(P[2], P[0]);
        Seconds(0.5f);
        Assert.Equal(["P0", "P1", "P2"], P[1].Names);
    }
}
