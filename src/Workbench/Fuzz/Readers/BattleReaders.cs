/*
 * Plays two installations against each other on one network to obtain real messages, and feeds
 * changed copies to the first one. Announcements go over the air to a guest in the lobby. Packets
 * come from a recorded match of the same mode and are handed straight to the room of the
 * installation's own player, who is the guest for host packets and the host for guest packets.
 * ToLobby has to come first, then Gather, then the start of the match.
 */
using System.Collections.Concurrent;
using System.Text;
using Wheelhouse.Battle;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>What other machines send in the lobby and in a room.</summary>
sealed class BattleReaders : IReaderList
{
    /// <summary>Seconds of a match that are recorded at most.</summary>
    const int LongestMatch = 150;

    /// <summary>
    /// The peer that the room is told a guest's packet comes from.
    /// </summary>
    const int Guest = 1;

    /// <summary>
    /// The seed picks by remainder, so three seeds in a row cover all modes.
    /// </summary>
    static readonly string[] modes = ["Arena", "Race", "Team"];

    /// <summary>The messages of one whole match, by mode. Objects get the same numbers in every match.</summary>
    static readonly ConcurrentDictionary<string, Lazy<(bool FromHost, byte[] Message)[]>> recordings = [];

    public IEnumerable<Reader> Readers =>
    [
        new("room-announcements", Announcements),
        new("host-packets", static app => Packets(app, fromHost: true)),
        new("guest-packets", static app => Packets(app, fromHost: false)),
    ];

    /// <summary>Announcements of rooms. They come from a machine that has one, so that the last one can be joined.</summary>
    static IEnumerable<Sample> Announcements(Installation app)
    {
        // The installation under test is the guest, who listens; its neighbour opens the room.
        var (guest, host) = ToLobby(app);
        host.Create(modes[app.Seed % modes.Length]);
        app.Await(() => guest.Heard is not null);
        // A genuine announcement serves as the template, and a second sender on the host's machine
        // puts the changed ones on the air.
        var (real, air) = (guest.Heard!, host.Machine.OpenAir("", Configuration.Current.RoomPort));
        int accepted = 0;
        // Gives three samples that differ in mode and length: Arena with 1 player, Race with 3 and
        // Team with 5.
        return modes
            .Select((mode, i) => real with { Mode = mode, Guid = mode, Players = [.. Enumerable.Repeat(real.Players[0], 1 + 2 * i)] })
            .Select(room => new Sample("announcement", Encoding.UTF8.GetBytes(room.GetBaseInfo()), Feed));

        bool Feed(byte[] text)
        {
            // Cleared first, or the room heard before would make a refused announcement look
            // accepted.
            guest.Heard = null;
            air.Announce(text);
            app.Use.Run();
            if (guest.Heard is not { } room) return false;
            // Joining takes three seconds of frames, so only every hundredth accepted announcement
            // is tried, and only if its mode is still one of the three.
            if (++accepted % 100 > 0 || !modes.Contains(room.Mode)) return true;
            guest.Join(room);
            app.Use.Seconds(2);
            guest.Leave();
            app.Use.Seconds(1);
            return true;
        }
    }

    /// <summary>The seed chooses the mode, and whether they come in the room, during the start or in the match.</summary>
    static IEnumerable<Sample> Packets(Installation app, bool fromHost)
    {
        // Mode goes by the remainder of 3 and stage by that of 5, so 15 seeds in a row cover all
        // pairs. Seed 7 gives Race (1) in the match (2).
        string mode = modes[app.Seed % modes.Length];
        // Rounds run side by side; the Lazy lets one of them play the match while the others wait
        // for its recording.
        var recording = recordings.GetOrAdd(mode, static mode => new(() => Record(mode))).Value;
        var (first, second) = ToLobby(app);
        var (host, guest) = fromHost ? (second, first) : (first, second);
        Gather(app, host, guest, mode);
        // Remainder 0 stays in the room, 1 feeds while the match is starting, and 2 to 4 wait
        // until both play.
        if (app.Seed % 5 > 0) Array.ForEach([host, guest], static player => player.Ready());
        if (app.Seed % 5 > 1) app.Await(() => host.Plays && guest.Plays, 30);

        var room = first.Manager.Room;
        // Thousands of damaged packets come from one peer, so the limit of offences is put out of
        // reach.
        room.MostOffences = int.MaxValue;
        int fed = 0;
        var messages = recording.Where(sent => sent.FromHost == fromHost).Select(static sent => sent.Message);
        return messages.Select(message => new Sample($"{(NetMessage)message[0]}", message, Feed)
        {
            Wrap = static plain => new NetWriter().PutMessage(plain).Written.ToArray(),
            IsRare = (NetMessage)message[0] is NetMessage.Scene or NetMessage.Destroy,
        });

        bool Feed(byte[] packet)
        {
            // Refused means that the room logged a warning or an error while it took the packet.
            bool accepted = first.In(() => app.Quietly(() =>
                ((IRoomLine.IListener)room).Received(fromHost ? NetRoom.HostPeer : Guest, packet, reliable: true)));
            // A frame only after every second packet, so that two can also meet within one frame.
            if (++fed % 2 == 0) app.Use.Run();
            return accepted && !room.Destroyed;
        }
    }

    /// <summary>The installation's own player and that of a neighbour.</summary>
    static (BattleBot, BattleBot) ToLobby(Installation app)
    {
        // The own player enters first. The neighbour shares clock and network, so frames run
        // through either move both.
        return (Enter(app, "Milena"), Enter(app.AddNeighbour(), "Jonas"));

        BattleBot Enter(Installation one, string name)
        {
            // Use makes the static classes belong to this installation, so it has to come before
            // its player is made and opens the lobby.
            one.Use.ToMenu();
            var player = new BattleBot(one.Machine);
            player.OpenLobby(name);
            app.Use.Seconds(3);
            return player;
        }
    }

    static void Gather(Installation app, BattleBot host, BattleBot guest, string mode)
    {
        // Each step needs the one before: a room is heard only once it exists, joined only once
        // heard, and set up once the guest has a seat.
        host.Create(mode);
        app.Await(() => guest.Heard is not null);
        guest.Join(guest.Heard!);
        app.Await(() => guest.Seat is not null);
        if (mode == "Team") host.Send(BattleTeamEventID.EventID_UI2ChangeGameTime, 1);
        else if (mode == "Race") host.Send(BattleRaceEventID.EventID_SetRoomInfo, 2, 1, 1);
        else host.Send(BattleArenaEventID.EventID_SetRoomInfo, 1, 2, 0, 1);
        // Gives the settings time to reach the guest before anyone gets ready.
        app.Use.Seconds(1);
    }

    /// <summary>Keeps one message for each kind, object and call or first changed values.</summary>
    static (bool, byte[])[] Record(string mode)
    {
        using var app = new Installation(seed: 1, static _ => { });
        var (host, guest) = ToLobby(app);
        OrderedDictionary<(bool FromHost, string Beginning), byte[]> messages = [];
        // Attached before the two gather, so that the messages of joining and setting up are
        // recorded too.
        host.Machine.Sent += (_, packet) => Keep(fromHost: true, packet);
        guest.Machine.Sent += (_, packet) => Keep(fromHost: false, packet);
        Gather(app, host, guest, mode);
        BattleBot[] players = [host, guest];
        foreach (var player in players) player.Ready();
        app.Await(() =>
        {
            // Await asks this before each frame, so both players act once a frame until the guest
            // has a result or the time is up.
            foreach (var player in players) player.Play(players.Where(static other => other.Plays));
            return guest.Results.Count > 0;
        }, LongestMatch);
        return [.. messages.Select(static entry => (entry.Key.FromHost, entry.Value))];

        void Keep(bool fromHost, byte[] packet)
        {
            // A packet holds one or more messages, each behind its length as an int.
            for (var reader = new NetReader().Open(packet); reader.Left > 0;)
            {
                var message = reader.Take(reader.Get<int>());
                int telling = !fromHost && (NetMessage)message[0] == NetMessage.Floor ? 2 : 3;
                // The first bytes are the key, and a later message replaces an earlier one in its
                // place. Two that begin 05 02 01 leave one entry, with the bytes of the second.
                messages[(fromHost, Convert.ToHexString(message[..Math.Min(message.Length, telling)]))] = message.ToArray();
            }
        }
    }
}
