using System.Net;
using System.Net.Sockets;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Announcements as UDP broadcasts.</summary>
sealed class UdpAir : IRoomAir
{
    /// <summary>Reaches the other instances on a machine that is on no network.</summary>
    static readonly IPAddress loopbackBroadcast = IPAddress.Parse("127.255.255.255");

    readonly Queue<(string, byte[])> heard = [];
    readonly ZylUDPServer receiver;
    readonly IPEndPoint? source;
    readonly int port;
    readonly OwnAddresses addresses;

    UdpClient? sender;

    public UdpAir(IPEndPoint? source, int port, OwnAddresses addresses)
    {
        this.source = source;
        this.port = port;
        this.addresses = addresses;
        receiver = new(port, longest: ushort.MaxValue) { MessageHandler = OnDatagram };
        receiver.Start();
    }

    void OnDatagram(int errorCode, byte[] data, IPAddress from)
    {
        if (errorCode == 0) heard.Enqueue((from.ToString(), data));
    }

    public void Announce(byte[] text)
    {
        if (source is null) return;
        var networks = addresses.All.Select(static own => OwnAddresses.Broadcast(own.Address, own.IPv4Mask));
        foreach (var network in networks.Append(loopbackBroadcast).Distinct())
        {
            try
            {
                // From the address on which the host listens, because guests connect to the sender
                sender ??= new(source) { EnableBroadcast = true };
                sender.Send(text, new IPEndPoint(network, port));
            }
            catch (SocketException) { }   // a network that is down, or out of this address's reach, must not silence the others
        }
    }

    public bool TryHear(out (string Address, byte[] Text) heard) => this.heard.TryDequeue(out heard);

    public void Dispose()
    {
        receiver.Stop();
        sender?.Dispose();
    }
}
