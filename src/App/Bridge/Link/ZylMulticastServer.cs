using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Bridge;

/// <summary>Tells a Wi-Fi password to a group.</summary>
public sealed class ZylMulticastServer : ZylPasswordServer
{
    protected override IPAddress Open(UdpClient socket)
    {
        var group = IPAddress.Parse(Configuration.PasswordGroup);
        socket.JoinMulticastGroup(group);   // the group must exist, or routers forward nothing
        return group;
    }
}
