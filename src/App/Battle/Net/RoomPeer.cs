using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A machine at the other end of a room's line: what waits to be sent to it, and how far it has come.</summary>
sealed class RoomPeer(IRoomLine line, int number)
{
    /// <summary>Bytes from which a packet leaves before the frame ends, so that it stays within what a line takes.</summary>
    const int FullReliable = 16_000, FullUnreliable = 400;

    readonly NetWriter ordered = new(), unordered = new();

    public int Number => number;

    /// <summary>Bad messages so far.</summary>
    public int Offences { get; set; }

    /// <summary>The scene time by which it must have loaded the room's scene; null once it has.</summary>
    public double? LoadDeadline { get; set; }

    /// <summary>Whether it has the objects that outlast scenes, and whether it has those of this scene.</summary>
    public bool Seated { get; set; }
    public bool InScene { get; set; }

    public bool Has(NetObject thing) => thing.OutlastsScenes ? Seated : InScene;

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

    void Send(NetWriter packet, bool reliable)
    {
        if (packet.Written.IsEmpty) return;
        line.Send(number, packet.Written, reliable);
        packet.Clear();
    }
}
