using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Who may connect to a hosted room, and when newcomers get their seats.</summary>
public sealed partial class NetRoom
{
    /// <summary>Connections at one time, those that wait for a seat among them. No mode seats so many.</summary>
    const int MostGuests = 16;

    /// <summary>
    /// Connections of one other machine, so that nobody can take them all: one that was just lost still counts for a while. Windows on the
    /// host's own machine are not limited.
    /// </summary>
    const int MostOfOne = 2;

    /// <summary>Seconds for which a machine may not come back that has sent too much.</summary>
    const float ShutOutSeconds = 60;

    /// <summary>
    /// Seconds between two newcomers, and how many get their seats at once: all of the largest room. Only strangers who come and go again
    /// and again have others wait, and who waits too long is refused before its patience ends.
    /// </summary>
    const float SeatSeconds = 0.2f, SeatPatience = 1;
    const int SeatsAtOnce = 7;

    readonly HashSet<RoomMachine> shutOut = [];
    readonly Turnstile newcomers;

    public NetRoom() => newcomers = new(this, saved: SeatSeconds * (SeatsAtOnce - 1));

    /// <summary>Asked when a guest connects, and before it gets its seat; false refuses it.</summary>
    public Func<bool> TakesGuests { get; set; } = static () => true;

    bool IRoomLine.IListener.Admits(RoomMachine machine) =>
        IsHost && peers.Count < MostGuests && !shutOut.Contains(machine)
        && (machine.IsOwn || peers.Values.Count(peer => peer.Machine == machine) < MostOfOne) && TakesGuests();

    void Greet(RoomPeer guest)
    {
        guest.Queue(Begin(NetMessage.Welcome).Put(guest.Number).Written);
        TellScene(guest);
    }

    /// <summary>Who came first gets the first seat. Once the last one is taken, nobody waits any longer.</summary>
    void SeatNewcomers()
    {
        if (load is not { Done: true }) return;
        for (int i = 0; i < peers.Count; i++)
        {
            var guest = peers.GetAt(i).Value;
            if (guest.Seated || guest.LoadDeadline is not null) continue;
            if (!TakesGuests() || newcomers.TryPass(SeatSeconds)) LetIn(guest);
            else if (guest.SeatDeadline < Scene.Time) SendAway(guest.Number, refused: true);
            if (!peers.ContainsKey(guest.Number)) i--;
        }
    }

    /// <summary>Not for as long as the room exists, since a network gives addresses to others.</summary>
    IEnumerator<Wait> ShutOut(RoomMachine machine)
    {
        shutOut.Add(machine);
        yield return Wait.Seconds(ShutOutSeconds);
        shutOut.Remove(machine);
    }
}
