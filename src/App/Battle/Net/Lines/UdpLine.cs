using System.Net;
using LiteNetLib;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Connections over UDP. The only class that knows LiteNetLib.</summary>
sealed class UdpLine : IRoomLine
{
    /// <summary>Tells this program's connection requests from stray packets; it is no secret.</summary>
    const string Protocol = "Wheelhouse battle";

    /// <summary>Goes with the end of a connection for which the host has no place.</summary>
    const byte Refused = 1;

    readonly NetManager manager;
    readonly OwnAddresses here;

    /// <summary>The peers by numbers of our own, since the library gives the id of a peer that left to the next one.</summary>
    readonly Dictionary<int, NetPeer> peers = [];
    IRoomLine.IListener? listener;
    int lastPeer;

    /// <summary>Drops what the library would write to the console. What matters comes back as results.</summary>
    sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }

    UdpLine(OwnAddresses here)
    {
        this.here = here;
        NetDebug.Logger = new Silence();
        var events = new EventBasedNetListener();
        events.ConnectionRequestEvent += OnRequest;
        events.PeerConnectedEvent += OnConnected;
        events.PeerDisconnectedEvent += OnDisconnected;
        events.NetworkReceiveEvent += OnReceived;
        manager = new(events)
        {
            AutoRecycle = true,
            IPv6Enabled = false,
            DisconnectTimeout = IRoomLine.TimeoutSeconds * 1000,
            MaxFragmentsCount = 64,
        };
    }

    public static UdpLine? Listen(IPEndPoint at, OwnAddresses here)
    {
        var line = new UdpLine(here);
        return line.manager.Start(at.Address, IPAddress.IPv6Any, at.Port) ? line : null;
    }

    public static UdpLine? Connect(IPEndPoint host, OwnAddresses here)
    {
        var line = new UdpLine(here);
        if (!line.manager.Start()) return null;
        line.Add(0, line.manager.Connect(host, Protocol));   // now, because a refusal may overtake the news of the connection
        return line;
    }

    public void Poll(IRoomLine.IListener listener)
    {
        this.listener = listener;
        manager.PollEvents();
    }

    public void Send(int peer, ReadOnlySpan<byte> packet, bool reliable)
    {
        peers.GetValueOrDefault(peer)?.Send(packet, reliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
        manager.TriggerUpdate();   // or the packet waits for the library's next tick
    }

    public void Disconnect(int peer, bool refused)
    {
        if (!peers.Remove(peer, out var leaving)) return;
        leaving.Tag = null;
        leaving.Disconnect([refused ? Refused : (byte)0]);
    }

    public void Dispose()
    {
        listener = null;
        manager.Stop();
    }

    void OnRequest(ConnectionRequest request)
    {
        var machine = MachineOf(request.RemoteEndPoint);
        if (listener?.Admits(machine) != true) request.RejectForce([Refused]);
        // A request that is repeated while it is being answered comes twice, and gives the same guest again
        else if (request.AcceptIfKey(Protocol) is { Tag: null } guest) listener.Connected(Add(++lastPeer, guest), machine);
    }

    /// <summary>A host has heard of its guest by the request.</summary>
    void OnConnected(NetPeer peer)
    {
        if (peer.Tag is 0) listener?.Connected(0, MachineOf(peer));
    }

    void OnDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not int number || !peers.Remove(number)) return;
        listener?.Disconnected(number, info.AdditionalData is { IsNull: false, AvailableBytes: 1 } reason && reason.GetByte() == Refused);
    }

    void OnReceived(NetPeer peer, NetPacketReader reader, byte channel, DeliveryMethod method)
    {
        if (peer.Tag is int number) listener?.Received(number, reader.GetRemainingBytesSpan(), method == DeliveryMethod.ReliableOrdered);
    }

    int Add(int number, NetPeer peer)
    {
        peer.Tag = number;
        peers[number] = peer;
        return number;
    }

    RoomMachine MachineOf(IPEndPoint end) => new(end.Address.ToString(), here.Contains(end.Address));
}
