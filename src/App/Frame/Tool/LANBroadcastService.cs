using System.Net.Sockets;
using System.Text;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Frame;

/// <summary>Announces a short text to everyone on the local network, or hears who does.</summary>
public sealed class LANBroadcastService : SceneSingleton<LANBroadcastService>
{
    readonly Configuration configuration = Configuration.Current;
    readonly ZylUDPServer server;
    Action<string, string>? heard;
    FrameTask? announcing;

    public LANBroadcastService() => server = new(configuration.AnnouncementPort, OnReceived, StopBroadCasting);

    /// <summary>What is announced, in ASCII.</summary>
    public string Info { get; set; } = "";

    /// <summary>Announces once a second, unless the port can't be had.</summary>
    public bool StartAnnounceBroadCasting()
    {
        StopBroadCasting();
        if (!server.Start()) return false;
        announcing = Run(Announce());
        return true;
    }

    /// <summary>Tells the address and the text of every announcement, unless the port can't be had.</summary>
    public bool StartSearchBroadCasting(Action<string, string> found)
    {
        StopBroadCasting();
        heard = found;
        return server.Start();
    }

    public void StopBroadCasting()
    {
        announcing?.Stop();
        heard = null;
        server.Stop();
    }

    protected override void OnDestroy() => StopBroadCasting();

    IEnumerator<Wait> Announce()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            server.SendDataTo(configuration.Everyone, configuration.AnnouncementPort, Encoding.ASCII.GetBytes(Info));
        }
    }

    void OnReceived(UdpReceiveResult datagram) =>
        heard?.Invoke(datagram.RemoteEndPoint.Address.ToString(), Encoding.ASCII.GetString(datagram.Buffer));
}
