/*
 * Sends valid messages in bulk, as a guest, a host, a stranger or an announcer, and checks that
 * the sender loses its place while the others keep theirs. Packet joins many copies of a message
 * into one packet, and Flood sends in each frame while it holds processor time, allocations and
 * log growth to a budget. Afterwards the tests read states and names, often at another guest, and
 * go on to play or join to show that the room still works.
 */
using System.Globalization;
using System.Text;
using Wheelhouse;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.SystemBattle;

namespace App.Tests.Battle;

/// <summary>Who sends far too much is cut off before the others notice. All that is sent is valid.</summary>
public class FloodTests : BattleTest
{
    /// <summary>
    /// Lets three seconds pass in which something is sent in each frame. The honest players' windows, memory and logs stay as they are.
    /// </summary>
    void Flood(Contestant[] honest, Action eachFrame)
    {
        const int Frames = 180;
        // The counter includes memory that has been collected since, so the difference is all that
        // this thread allocated, with the test's own packets among it.
        long allocated = GC.GetAllocatedBytesForCurrentThread(), logs = honest.Sum(LogSize);
        // Processor time comes from the first field of the kernel's schedstat, in nanoseconds, so
        // this needs Linux. Waiting for other processes does not count.
        double began = ProcessorSeconds;
        for (int frame = 0; frame < Frames; frame++)
        {
            eachFrame();
            P[0].App.Headless.Run();
        }
        Assert.InRange(ProcessorSeconds - began, 0, 10);   // it took minutes
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 1_000_000_000);   // tens of gigabytes
        Assert.InRange(honest.Sum(LogSize) - logs, 0, 100_000);
    }

    /// <summary>What this thread has had, however busy the machine is.</summary>
    static double ProcessorSeconds =>
        long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1e9;

    /// <summary>
    /// Sums the bytes of the files directly in the folder, so lines spread over several log files
    /// count as well.
    /// </summary>
    static long LogSize(Contestant player) =>
        Directory.GetFiles(Path.Combine(player.App.Folder, "Logs")).Sum(file => new FileInfo(file).Length);

    /// <summary>
    /// Each copy gets its own frame, so the receiver sees that many separate messages although one
    /// packet arrives.
    /// </summary>
    static byte[] Packet(NetWriter message, int times)
    {
        var packet = new NetWriter();
        for (int i = 0; i < times; i++) packet.PutMessage(message.Written);
        return packet.Written.ToArray();
    }

    [Fact]
    public void A_guest_that_repeats_a_command_without_end_leaves_a_room_in_which_the_others_play()
    {
        ToRoom(4);
        const int SyncBattleParams = 8;
        // Built before the flood, because the seat whose NetId it needs is lost when P[1] is
        // thrown out.
        byte[] commands = Packet(new NetWriter().Put(NetMessage.Command).Put(P[1].Seat!.NetId).Put(SyncBattleParams), times: 1000);
        Flood([P[0], P[2], P[3]], () => P[1].Line.Send(0, commands, reliable: true));
        Assert.Equal(State.Lobby, P[1].State);
        Assert.Equal(["P0", "P2", "P3"], P[3].Names);
        // Coming back at once must fail: two seconds later the names are still the same three.
        P[1].Join(P[1].Heard!);
        Seconds(2);
        Assert.Equal(["P0", "P2", "P3"], P[3].Names);
        ToPlay();
    }

    [Fact]
    public void An_address_that_sent_too_much_may_come_back_after_a_minute()
    {
        ToRoom(2);
        P[1].Line.Send(0, Packet(new NetWriter().Put(NetMessage.Loaded).Put(0), times: 1000), reliable: true);
        // The waits add up to 61 seconds. The attempt after 50 is refused and the one after 61
        // succeeds, so a refused attempt does not start the minute anew.
        Seconds(50);
        P[1].Join(P[1].Heard!);
        Seconds(4);
        Assert.Equal("P0", Assert.Single(P[0].Names));
        // The refused attempt leaves a prompt open, which is closed before the next one.
        P[1].In(InfoShow.ClosePrompt);
        Seconds(7);
        Join(P[1], P[0]);
    }

    [Fact]
    public void Two_guests_cannot_make_the_host_tell_the_others_more_than_they_take()
    {
        ToRoom(5);
        const int SyncBattleParams = 8;
        // The end of a range is excluded, so these are P[1] and P[2]. Together they ask for 1200
        // commands, and both must go while P[3] and P[4] stay.
        foreach (var guest in P[1..3])
        {
            var command = new NetWriter().Put(NetMessage.Command).Put(guest.Seat!.NetId).Put(SyncBattleParams);
            guest.Line.Send(0, Packet(command, times: 600), reliable: true);
        }
        Seconds(1);
        Assert.Equal(["P0", "P3", "P4"], P[4].Names);
        ToPlay();
    }

    [Fact]
    public void Strangers_who_come_and_go_throw_nobody_out()
    {
        ToRoom(4);
        int port = P[0].In(() => Configuration.Current.BattlePort);
        string host = P[0].App.Machine.Address;
        // Each stranger has a machine of its own, so a limit for one address does not stop them as
        // a group.
        Passerby[] strangers = [.. Enumerable.Range(0, 16).Select(_ => new Passerby(Testbed.Network.Add(), host, port))];
        for (int frame = 0; frame < 600; frame++)
        {
            foreach (var stranger in strangers) stranger.Step();
            P[0].App.Headless.Run();
        }
        // Without this the test could pass though hardly any stranger ever got a seat.
        Assert.True(strangers.Sum(stranger => stranger.Seats) > 10);
        // Counted in frames, 60 to a second. The lower bound shows that some stranger did wait the
        // full second.
        Assert.InRange(strangers.Max(stranger => stranger.LongestWait), 60, 70);   // who has no seat after a second is refused
        Assert.All(P, honest => Assert.Equal(State.Room, honest.State));
    }

    /// <summary>Takes a seat, has the host tell the others as much as a guest may after some seconds, leaves, and begins anew.</summary>
    sealed class Passerby(MemoryMachine machine, string host, int port) : IRoomLine.IListener
    {
        const int SyncBattleParams = 8, Commands = 600;

        /// <summary>
        /// Null between two visits; the next Step connects anew.
        /// </summary>
        IRoomLine? line;
        /// <summary>
        /// Has two uses. Without a seat it counts down from int.MaxValue, so its distance from
        /// there is the frames waited; with a seat it holds the few frames until leaving.
        /// </summary>
        int framesLeft = int.MaxValue;

        public int Seats { get; private set; }

        /// <summary>The most frames that it was connected without a seat.</summary>
        public int LongestWait { get; private set; }

        /// <summary>
        /// Poll comes first, as it calls the listener methods below, which may change framesLeft
        /// for the rest of this same step.
        /// </summary>
        public void Step()
        {
            (line ??= machine.Connect(host, port)).Poll(this);
            // Values up to 6 belong to the countdown after a seat was won, or to a lost
            // connection, and would give a huge false wait.
            if (framesLeft > 6) LongestWait = Math.Max(LongestWait, int.MaxValue - framesLeft);
            if (framesLeft-- > 0) return;
            line.Dispose();
            (line, framesLeft) = (null, int.MaxValue);
        }

        bool IRoomLine.IListener.Admits(RoomMachine machine) => false;
        void IRoomLine.IListener.Connected(int peer, RoomMachine machine) { }
        /// <summary>
        /// Zero makes the running Step drop the line and start over.
        /// </summary>
        void IRoomLine.IListener.Disconnected(int peer, bool refused) => framesLeft = 0;

        void IRoomLine.IListener.Received(int peer, ReadOnlySpan<byte> packet, bool reliable)
        {
            // A packet is a row of messages, each led by its length. Taking that many bytes keeps
            // the loop in step even when a message is not read to its end.
            for (var messages = new NetReader().Open(packet); messages.Left > 0;)
            {
                var message = new NetReader().Open(messages.Take(messages.Get<int>()));
                var kind = message.Get<NetMessage>();
                // The host's scene number is sent back, since Loaded has to name the scene it
                // answers.
                if (kind == NetMessage.Scene) Answer(new NetWriter().Put(NetMessage.Loaded).Put(message.Get<int>()), times: 1);
                if (kind != NetMessage.Own) continue;
                Answer(new NetWriter().Put(NetMessage.Command).Put(message.Get<uint>()).Put(SyncBattleParams), Commands);
                Seats++;
                // Six more steps pass before the line is closed, which leaves the commands time to
                // go out.
                framesLeft = 6;
            }
        }

        void Answer(NetWriter message, int times) => line!.Send(0, Packet(message, times), reliable: true);
    }

    [Fact]
    public void A_guest_does_not_pay_for_what_others_have_changed()
    {
        ToRoom(5);
        ToPlay();
        for (int frame = 0; frame < 300; frame++)
        {
            // P[1] to P[3] send changes in each frame while P[4] sends one command. P[4] must not
            // be cut off for the traffic that the three cause.
            foreach (var guest in P[1..4])
            {
                guest.In(() =>
                {
                    guest.Seat!.CmdSetReady(false);
                    guest.Player!.CmdSetAvatarID(0);
                });
            }
            P[4].In(() => P[4].Player!.CmdSycnRobotInfo());
            P[0].App.Headless.Run();
            Assert.True(P[4].Plays);
        }
    }

    [Theory]
    [InlineData(1000), InlineData(2)]
    public void The_guests_of_a_host_that_spawns_without_end_leave_it_and_play_among_themselves(int eachFrame)
    {
        ToRoom(4);
        // Counted up before use, so the ids begin at 1001 and no spawn repeats an earlier one.
        uint id = 1000;
        Flood([P[1], P[2], P[3]], () =>
        {
            var packet = new NetWriter();
            for (int i = 0; i < eachFrame; i++)
                packet.PutMessage(new NetWriter().Put(NetMessage.Spawn).Put(++id).Put(0).Put("Heartbeat").Written);
            for (int guest = 1; guest <= 3; guest++) P[0].Line.Send(guest, packet.Written, reliable: true);
        });
        Assert.All(P.Skip(1), guest => Assert.Equal(State.Lobby, guest.State));
        // The guests must be fit to open and join a room of their own after the flood, not merely
        // have left.
        P[1].Create();
        foreach (var guest in P.Skip(2)) Join(guest, P[1]);
    }

    [Fact]
    public void One_machine_gets_two_seats_of_anothers_room_and_the_hosts_own_any_number()
    {
        ToLobby(2);
        P[0].Create();
        Seconds(1);
        byte[] loaded = Packet(new NetWriter().Put(NetMessage.Loaded).Put(1), times: 1);
        IRoomLine[] open = [.. Sit(Testbed.Network.Add(), windows: 30), .. Sit(P[0].App.Machine, windows: 2)];
        // The host itself, two of the stranger's thirty and both from the host's machine make
        // five.
        Assert.Equal(5, P[0].Names.Length);
        Join(P[1], P[0]);
        // Closed only now, so that P[1] had to find a place while the others still held theirs.
        Array.ForEach(open, line => line.Dispose());

        IRoomLine[] Sit(MemoryMachine machine, int windows)
        {
            int port = P[0].In(() => Configuration.Current.BattlePort);
            IRoomLine[] lines = [.. Enumerable.Range(0, windows).Select(_ => machine.Connect(P[0].App.Machine.Address, port))];
            Seconds(0.5f);
            foreach (var line in lines) line.Send(0, loaded, reliable: true);
            Seconds(0.5f);
            return lines;
        }
    }

    [Fact]
    public void Announcements_without_end_leave_the_real_room_in_the_lobby()
    {
        ToLobby(2);
        P[0].Create();
        Seconds(1);
        var real = P[1].Heard!;
        using var air = Testbed.Network.Add().OpenAir("", P[0].In(() => Configuration.Current.RoomPort));
        int number = 0;
        Flood([P[0], P[1]], () =>
        {
            // A foreign machine repeats the real announcement unchanged, Guid included, which must
            // not push out the real room's card.
            air.Announce(Encoding.UTF8.GetBytes(real.GetBaseInfo()));
            for (int i = 0; i < 200; i++) air.Announce(Encoding.UTF8.GetBytes((real with { Guid = $"{++number}" }).GetBaseInfo()));
        });
        var rooms = P[1].App.Scene.All<RoomCard>().Where(card => card.Room is not null).Select(card => card.Room.Ip).ToArray();
        Assert.Equal(1, rooms.Count(address => address == real.Ip));
        // Of some 36,000 invented rooms, one or two may show beside the real one.
        Assert.InRange(rooms.Length, 2, 3);
    }
}
