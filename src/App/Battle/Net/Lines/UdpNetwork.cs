using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The networks that this machine is on.</summary>
public sealed class UdpNetwork : IRoomNetwork
{
    /// <summary>This machine's addresses on its networks.</summary>
    internal static UnicastIPAddressInformation[] Addresses =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.OperationalStatus != OperationalStatus.Down
           from address in network.GetIPProperties().UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           select address,
    ];

    public IRoomLine? Listen(string address, int port) => EndPoint(address, port) is { } here ? UdpLine.Listen(here) : null;
    public IRoomLine? Connect(string address, int port) => EndPoint(address, port) is { } host ? UdpLine.Connect(host) : null;
    public IRoomAir OpenAir(string address, int port) => new UdpAir(EndPoint(address, 0), port);

    static IPEndPoint? EndPoint(string address, int port) =>
        IPAddress.TryParse(address, out var parsed) && parsed.AddressFamily == AddressFamily.InterNetwork && port == (ushort)port
            ? new(parsed, port) : null;
}
