using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Bridge;

/// <summary>Tells a Wi-Fi password to everyone.</summary>
public sealed class ZylBroadcastServer : ZylPasswordServer
{
    protected override IPAddress Open(UdpClient socket)
    {
        socket.EnableBroadcast = true;
        return IPAddress.Parse(Configuration.Everyone);
    }
}
