/*
 * Turns address texts into IPv4 end points for lines and airs. Where EndPoint gives null there is
 * no line, and an air that hears but does not announce.
 */
using System.Net;
using System.Net.Sockets;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The networks that this machine is on.</summary>
public sealed class UdpNetwork : IRoomNetwork
{
    readonly OwnAddresses here = new();

    public IRoomLine? Listen(string address, int port) => EndPoint(address, port) is { } at ? UdpLine.Listen(at, here) : null;
    public IRoomLine? Connect(string address, int port) => EndPoint(address, port) is { } host ? UdpLine.Connect(host, here) : null;
    public IRoomAir OpenAir(string address, int port) => new UdpAir(EndPoint(address, 0), port, here);
    public bool AreApart(string one, string other) => here.AreApart(IPAddress.Parse(one), IPAddress.Parse(other));

    /// <summary>
    /// A port outside 0 to 65535 changes in the cast and is refused: 70000 would become 4464.
    /// </summary>
    static IPEndPoint? EndPoint(string address, int port) =>
        IPAddress.TryParse(address, out var parsed) && parsed.AddressFamily == AddressFamily.InterNetwork && port == (ushort)port
            ? new(parsed, port) : null;
}
