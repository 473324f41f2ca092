using System.Net;
using System.Net.NetworkInformation;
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
    IPEndPoint[]? targets;

    /// <summary>
    /// What stands for all addresses of this machine. Another instance on it is heard on each of its networks, but has one room.
    /// </summary>
    IPAddress? here;

    public UdpAir(IPEndPoint? source, int port, OwnAddresses addresses)
    {
        (this.source, this.port, this.addresses) = (source, port, addresses);
        receiver = new(port, longest: ushort.MaxValue) { MessageHandler = OnDatagram };
        receiver.Start();
    }

    void OnDatagram(int errorCode, byte[] data, IPAddress from)
    {
        if (errorCode != 0) return;
        if (addresses.Contains(from))
        {
            here ??= from;
            from = here;
        }
        heard.Enqueue((from.ToString(), data));
    }

    public void Announce(byte[] text)
    {
        if (source is null) return;
        targets ??= [.. addresses.All.Select(Broadcast).Append(loopbackBroadcast).Distinct().Select(to => new IPEndPoint(to, port))];
        foreach (var target in targets)
        {
            try
            {
                // From the address on which the host listens, because guests connect to the sender
                sender ??= new(source) { EnableBroadcast = true };
                sender.Send(text, target);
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

    static IPAddress Broadcast(UnicastIPAddressInformation own) =>
        new([.. own.Address.GetAddressBytes().Zip(own.IPv4Mask.GetAddressBytes(), static (bits, mask) => (byte)(bits | ~mask))]);
}
