using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// A machine at the other end of a room's line: what waits to be sent to it, how far it has come, and how much it has sent.
/// </summary>
sealed class RoomPeer(IRoomLine line, int number, RoomMachine machine, double now)
{
    /// <summary>Bytes a second that a guest may send, three times what any match needs. A host passes on what all guests send.</summary>
    const float GuestRate = 10_000, HostRate = 100_000;

    /// <summary>
    /// Bytes a second that the host may have to tell the others because of one guest. All guests together then leave it some of the rate
    /// by which the others judge it.
    /// </summary>
    const float CausedRate = HostRate / 8;

    /// <summary>
    /// Seconds of its rates that a newcomer may use at once. With the whole reserve, whoever leaves and comes back could do again and again
    /// what others can do once.
    /// </summary>
    const float Welcome = ByteBudget.Reserve / 16;

    /// <summary>What any message counts at least, as its handling costs more than its bytes, and one that has something built.</summary>
    const int SmallMessage = 64, Building = 1000;

    /// <summary>Bytes from which a packet leaves before the frame ends, so that it stays within what a line takes.</summary>
    const int FullReliable = 16_000, FullUnreliable = 400;

    readonly ByteBudget received = number == NetRoom.HostPeer ? new(HostRate, ByteBudget.Reserve, now) : new(GuestRate, Welcome, now);
    readonly ByteBudget caused = new(CausedRate, Welcome, now);
    readonly NetWriter ordered = new(), unordered = new();

    bool causesTooMuch;

    public int Number => number;
    public RoomMachine Machine => machine;

    /// <summary>How many bad messages the machine has sent so far.</summary>
    public int Offences { get; set; }

    /// <summary>The scene time by which it must have loaded the room's scene; null once it has.</summary>
    public double? LoadDeadline { get; set; }

    /// <summary>The scene time until which it waits for a seat.</summary>
    public double SeatDeadline { get; set; }

    /// <summary>Whether it has the objects that outlast scenes, and whether it has those of this scene.</summary>
    public bool Seated { get; set; }
    public bool InScene { get; set; }

    public bool Has(NetObject thing) => thing.OutlastsScenes ? Seated : InScene;

    /// <summary>Counts a message that has come; false when no honest machine sends or causes so much.</summary>
    public bool MaySend(NetMessage kind, int bytes, double now) => !causesTooMuch && received.Take(Weight(kind, bytes), now);

    /// <summary>Counts what the host tells the others because of a message of this guest, as they count it.</summary>
    public void Charge(NetMessage kind, int bytes, double now) => causesTooMuch |= !caused.Take(Weight(kind, bytes), now);

    public void Queue(ReadOnlySpan<byte> message, bool reliable = true)
    {
        var packet = (reliable ? ordered : unordered).PutMessage(message);
        if (packet.Written.Length > (reliable ? FullReliable : FullUnreliable)) Send(packet, reliable);
    }

    public void Flush()
    {
        Send(ordered, reliable: true);
        Send(unordered, reliable: false);
    }

    static int Weight(NetMessage kind, int bytes) =>
        kind is NetMessage.Spawn or NetMessage.Scene ? Building : Math.Max(bytes, SmallMessage);

    void Send(NetWriter packet, bool reliable)
    {
        if (packet.Written.IsEmpty) return;
        line.Send(number, packet.Written, reliable);
        packet.Clear();
    }
}
