using System.Net.Sockets;
using System.Text;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Announces a short text to everyone on the local network, or hears who does.</summary>
public sealed class LANBroadcastService : SceneSingleton<LANBroadcastService>
{
    readonly Configuration configuration = Configuration.Current;
    ZylUDPServer? server;
    FrameTask? announcing;

    /// <summary>What is announced, in ASCII.</summary>
    public string Info { get; set; } = "";

    /// <summary>Announces once a second, unless the port can't be had.</summary>
    public bool StartAnnounceBroadCasting()
    {
        if (!Open(static _ => { })) return false;
        announcing = Run(Announce());
        return true;
    }

    /// <summary>Tells the address and the text of every announcement, unless the port can't be had.</summary>
    public bool StartSearchBroadCasting(Action<string, string> found) =>
        Open(datagram => found(datagram.RemoteEndPoint.Address.ToString(), Encoding.ASCII.GetString(datagram.Buffer)));

    public void StopBroadCasting()
    {
        announcing?.Stop();
        server?.Stop();
        server = null;
    }

    protected override void OnDestroy() => StopBroadCasting();

    bool Open(Action<UdpReceiveResult> heard)
    {
        StopBroadCasting();
        server = new(configuration.AnnouncementPort, heard, StopBroadCasting);
        return server.Start();
    }

    IEnumerator<Wait> Announce()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            server!.SendDataTo(configuration.Everyone, configuration.AnnouncementPort, Encoding.ASCII.GetBytes(Info));
        }
    }
}
