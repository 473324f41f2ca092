/*
 * Joins two lines by a pair of ends, one in each, and puts what one side sends into the other
 * end's queue with a time of arrival. Nothing is delivered until the receiving line's Poll finds
 * it due and hands it to the listener. A guest's request comes to the host as a Connect, which the
 * host answers with another or refuses. An end that closes is only marked, and the next Poll
 * removes it.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Connections on a <see cref="MemoryNetwork"/>.</summary>
/// <param name="machine">Where this end is.</param>
/// <param name="port">The port on which it takes guests; null for a guest.</param>
sealed class MemoryLine(MemoryMachine machine, int? port) : IRoomLine
{
    enum Kind { Connect, Reliable, Unreliable, Close, Refuse }

    readonly record struct Packet(DateTimeOffset Arrival, Kind Kind, byte[] Bytes);

    /// <summary>One side of a connection.</summary>
    sealed class End(MemoryMachine machine, int peer)
    {
        public readonly List<Packet> Coming = [];
        public readonly MemoryMachine Machine = machine;
        public readonly int Peer = peer;
        public End Other = null!;
        public DateTimeOffset LastContact = machine.Network.Now, LastReliable;
        public bool Closed;
    }

    readonly List<End> ends = [];
    int guests;

    /// <summary>Brings a guest's request for a connection.</summary>
    public void Ask(MemoryLine guest)
    {
        // The host numbers its guests 1, 2, 3 and so on and gives no number twice; to a guest the
        // host is 0.
        End here = Open(++guests), there = guest.Open(0);
        here.Other = there;
        there.Other = here;
        Post(here, Kind.Connect, []);
    }

    public void Poll(IRoomLine.IListener listener)
    {
        ends.RemoveAll(static end => end.Closed);
        var now = machine.Network.Now;
        for (int i = 0; i < ends.Count; i++)
        {
            var end = ends[i];
            bool reachable = !machine.Cut && !end.Other.Machine.Cut;
            // A cut or the other side's closing stops the contact, so that even a Close that is
            // lost leads to the timeout.
            if (reachable && !end.Other.Closed) end.LastContact = now;
            while (reachable && !end.Closed && end.Coming is [var packet, ..] && packet.Arrival <= now)
            {
                // Taken out first, because the listener may change the queue while it handles the
                // packet.
                end.Coming.RemoveAt(0);
                Deliver(end, packet, listener);
            }
            if (!end.Closed && (now - end.LastContact).TotalSeconds > IRoomLine.TimeoutSeconds)
                Deliver(end, new(now, Kind.Close, []), listener);
        }
    }

    public void Send(int peer, ReadOnlySpan<byte> packet, bool reliable)
    {
        if (Find(peer) is { } end) Post(end.Other, reliable ? Kind.Reliable : Kind.Unreliable, machine.Emit(peer, packet));
    }

    public void Disconnect(int peer, bool refused)
    {
        if (Find(peer) is not { } end) return;
        end.Closed = true;
        // What is still on its way is dropped, but a waiting Connect stays, so that the other side
        // hears of the connection before its end.
        end.Other.Coming.RemoveAll(static packet => packet.Kind != Kind.Connect);
        Post(end.Other, refused ? Kind.Refuse : Kind.Close, []);
    }

    public void Dispose()
    {
        foreach (var end in ends) Disconnect(end.Peer, refused: false);
        if (port is { } listening) machine.Network.Hosts.Remove((machine.Address, listening));
    }

    End Open(int peer)
    {
        ends.Add(new(machine, peer));
        return ends[^1];
    }

    End? Find(int peer)
    {
        foreach (var end in ends)
            if (end.Peer == peer && !end.Closed) return end;
        return null;
    }

    void Post(End to, Kind kind, byte[] bytes)
    {
        bool reliable = kind != Kind.Unreliable;
        // A cut drops unreliable packets at once; reliable ones wait in the queue and come through
        // if it ends before the timeout.
        if (to.Closed || !reliable && (machine.Cut || to.Machine.Cut)) return;
        if (machine.Network.Arrival(reliable) is not { } arrival) return;
        if (reliable)
        {
            if (arrival < to.LastReliable) arrival = to.LastReliable;   // none overtakes another
            to.LastReliable = arrival;
        }
        // Goes behind packets with the same arrival, which keeps reliable ones in order. With 50
        // and 80 ms waiting, one for 60 goes between them and another for 80 to the end.
        int place = to.Coming.Count;
        while (place > 0 && to.Coming[place - 1].Arrival > arrival) place--;
        to.Coming.Insert(place, new(arrival, kind, bytes));
    }

    void Deliver(End end, Packet packet, IRoomLine.IListener listener)
    {
        if (packet.Kind == Kind.Connect)
        {
            Connect(end, new(end.Other.Machine.Address, end.Other.Machine == machine), listener);
        }
        else if (packet.Kind is Kind.Reliable or Kind.Unreliable)
        {
            listener.Received(end.Peer, packet.Bytes, packet.Kind == Kind.Reliable);
        }
        else
        {
            end.Closed = true;
            listener.Disconnected(end.Peer, packet.Kind == Kind.Refuse);
        }
    }

    void Connect(End end, RoomMachine other, IRoomLine.IListener listener)
    {
        if (port is not null && !listener.Admits(other))
        {
            Disconnect(end.Peer, refused: true);
            return;
        }
        listener.Connected(end.Peer, other);
        // Only the host answers; if guests did too, the two would answer each other without end.
        if (port is not null) Post(end.Other, Kind.Connect, []);
    }
}
