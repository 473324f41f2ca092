using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Bridge;

/// <summary>Tells a Wi-Fi password to a group.</summary>
public sealed class ZylMulticastServer : ZylPasswordServer
{
    readonly IPEndPoint mMultiCastEndPoint = new(IPAddress.Parse(MULTICAST_IP_ADDR), REMOTE_PORT);

    static string MULTICAST_IP_ADDR => Configuration.Current.PasswordGroup;

    protected override IPEndPoint Open(UdpClient socket)
    {
        socket.JoinMulticastGroup(mMultiCastEndPoint.Address);   // the group must exist, or routers forward nothing
        return mMultiCastEndPoint;
    }
}
