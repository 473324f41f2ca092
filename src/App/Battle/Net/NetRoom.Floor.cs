/*
 * Takes robot messages from the local floor to the other machines and back. A guest sends its
 * bytes to the host alone, which adds the sender's number, passes them to the other seated guests
 * and hears them itself. Between EnterFloor and LeaveFloor there may be a floor; without one,
 * whatever arrives is dropped silently.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Carries the messages of the room's virtual robots, without reading them.</summary>
public sealed partial class NetRoom
{
    /// <summary>An unreliable message can arrive after the news that its sender has left.</summary>
    readonly HashSet<int> gone = [];
    IFloor? floor;

    internal void IntroduceOnFloor(int peer, int playerID, float skillPause) => floor?.Introduce(peer, playerID, skillPause);

    void EnterFloor()
    {
        floor = Outside.Current.Floor;
        floor?.Enter(Peer, TellFloor);
    }

    void LeaveFloor()
    {
        floor?.Leave();
        // Close can run twice, on a lost connection and again on destruction; the second time
        // there is nothing to leave.
        floor = null;
    }

    void TellFloor(ReadOnlySpan<byte> bytes, bool reliable)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(bytes.Length, IFloor.LongestMessage);
        if (IsHost)
        {
            PassOn(HostPeer, bytes, reliable);
        }
        else if (peers.TryGetValue(HostPeer, out var host))
        {
            // No sender is written, since the host puts in the number of the connection and a
            // guest can't speak for another.
            Begin(NetMessage.Floor).Write(bytes);
            host.Queue(message.Written, reliable);
        }
    }

    void RelayFloor(RoomPeer guest, NetReader reader, bool reliable)
    {
        // The length is checked before the seat, so an overlong message counts as an offence even
        // from a guest that is still waiting.
        var bytes = FloorMessage(reader);
        if (!guest.Seated) return;
        PassOn(guest.Number, bytes, reliable);
        HearFloor(guest.Number, bytes);
    }

    void PassOn(int sender, ReadOnlySpan<byte> bytes, bool reliable)
    {
        Begin(NetMessage.Floor).Put(sender).Write(bytes);
        // Charged once for each message, however many guests get it; the host's own messages
        // usually have no Cause.
        Cause?.Charge(NetMessage.Floor, message.Written.Length, Scene.Time);
        foreach (var (number, guest) in peers)
            if (guest.Seated && number != sender) guest.Queue(message.Written, reliable);
    }

    void HearFloor(int sender, ReadOnlySpan<byte> bytes)
    {
        if (sender != Peer && !gone.Contains(sender)) floor?.Hear(sender, bytes);
    }

    void TellGone(int peer)
    {
        Begin(NetMessage.Gone).Put(peer);
        foreach (var (_, guest) in peers) guest.Queue(message.Written);
        OnGone(peer);
    }

    void OnGone(int peer)
    {
        // Add is true only the first time, so the floor hears of a departure once.
        if (gone.Add(peer)) floor?.Gone(peer);
    }

    static ReadOnlySpan<byte> FloorMessage(NetReader reader)
    {
        BadMessageException.ThrowUnless(reader.Left <= IFloor.LongestMessage, "a robot's message is too long");
        return reader.Take(reader.Left);
    }
}
