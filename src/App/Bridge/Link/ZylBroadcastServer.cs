using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Bridge;

/// <summary>Tells a Wi-Fi password to everyone.</summary>
public sealed class ZylBroadcastServer : ZylPasswordServer
{
    readonly IPEndPoint mBroadcastEndPoint = new(IPAddress.Parse(Configuration.Current.Everyone), REMOTE_PORT);

    protected override IPEndPoint Open(UdpClient socket)
    {
        socket.EnableBroadcast = true;
        return mBroadcastEndPoint;
    }
}
