using System.Net;
using LiteNetLib;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Connections over UDP. The only class that knows LiteNetLib.</summary>
sealed class UdpLine : IRoomLine
{
    /// <summary>Tells this program's connection requests from stray packets; it is no secret.</summary>
    const string Protocol = "Wheelhouse battle";

    readonly NetManager manager;
    readonly OwnAddresses here;

    /// <summary>The peers by numbers of our own, since the library gives the id of a peer that left to the next one.</summary>
    readonly Dictionary<int, NetPeer> peers = [];
    readonly HashSet<IPAddress> shutOut = [];
    IRoomLine.IListener? listener;
    int nextPeer;

    /// <summary>Drops what the library would write to the console. What matters comes back as results.</summary>
    sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }

    UdpLine(bool hosts, OwnAddresses here)
    {
        this.here = here;
        NetDebug.Logger = new Silence();
        nextPeer = hosts ? 1 : 0;
        var events = new EventBasedNetListener();
        events.ConnectionRequestEvent += request =>
        {
            if (hosts && !shutOut.Contains(request.RemoteEndPoint.Address)) request.AcceptIfKey(Protocol);
            else request.RejectForce();
        };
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
        var line = new UdpLine(hosts: true, here);
        return line.manager.Start(at.Address, IPAddress.IPv6Any, at.Port) ? line : null;
    }

    public static UdpLine? Connect(IPEndPoint host, OwnAddresses here)
    {
        var line = new UdpLine(hosts: false, here);
        if (!line.manager.Start()) return null;
        line.manager.Connect(host, Protocol);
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
        leaving.Disconnect([refused ? (byte)1 : (byte)0]);
    }

    public Action ShutOut(int peer)
    {
        var harmful = peers[peer].Address;
        shutOut.Add(harmful);
        return () => shutOut.Remove(harmful);
    }

    public void Dispose()
    {
        listener = null;
        manager.Stop();
    }

    void OnConnected(NetPeer peer)
    {
        if (peers.Values.Count(other => other.Address.Equals(peer.Address)) >= IRoomLine.MostOfOne && !here.Contains(peer.Address))
        {
            peer.Disconnect();
            return;
        }
        int number = nextPeer++;
        peer.Tag = number;
        peers[number] = peer;
        listener?.Connected(number);
    }

    void OnDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not int number || !peers.Remove(number)) return;
        listener?.Disconnected(number, info.AdditionalData is { IsNull: false, AvailableBytes: 1 } reason && reason.GetByte() == 1);
    }

    void OnReceived(NetPeer peer, NetPacketReader reader, byte channel, DeliveryMethod method)
    {
        if (peer.Tag is int number) listener?.Received(number, reader.GetRemainingBytesSpan(), method == DeliveryMethod.ReliableOrdered);
    }
}
