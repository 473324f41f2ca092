using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Frame;

/// <summary>Hears datagrams on a port, which others may share, and sends some from it.</summary>
/// <param name="received">Called on the main thread for each datagram that is not empty.</param>
/// <param name="failed">Called there, too, when no more will come until the server is started again.</param>
public sealed class ZylUDPServer(int port, Action<UdpReceiveResult> received, Action failed)
{
    volatile UdpClient? client;

    public bool Start()
    {
        if (client != null) return true;
        var opened = new UdpClient(AddressFamily.InterNetwork) { EnableBroadcast = true };
        try
        {
            opened.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            opened.Client.Bind(new IPEndPoint(IPAddress.Any, port));
        }
        catch (SocketException e)
        {
            Debuger.LogError($"[VTL] Conn: UDP Start With Exception: {e.Message}");
            opened.Dispose();
            return false;
        }
        client = opened;
        _ = Receive(opened);
        Debuger.Log("[VTL] Conn: UDP Started");
        return true;
    }

    public void Stop()
    {
        var closing = client;
        client = null;
        closing?.Dispose();
    }

    /// <summary>Drops the datagrams that have arrived but were not handed on yet.</summary>
    public void DropPending()
    {
        if (client == null) return;
        Stop();
        if (!Start()) failed();
    }

    public bool SendDataTo(string targetIp, int port, byte[] data)
    {
        try
        {
            return client?.Send(data, new IPEndPoint(IPAddress.Parse(targetIp), port)) == data.Length;
        }
        catch (SocketException e)
        {
            Debuger.LogError($"[VTL] Conn: UDP Send Error: {e.Message} IP:{targetIp}");
            return false;
        }
    }

    async Task Receive(UdpClient from)
    {
        try
        {
            while (true)
            {
                var datagram = await from.ReceiveAsync().ConfigureAwait(false);
                if (datagram.Buffer.Length == 0) continue;
                ZylThreading.DispatchOnMainThread(() =>
                {
                    if (from == client) received(datagram);   // it may have been on its way when the server was stopped
                });
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            if (from != client) return;   // it was stopped
            Debuger.LogError($"[VTL] Conn: UDP AsyncRecvCallback Exception: {e.Message}");
            Stop();
            ZylThreading.DispatchOnMainThread(failed);
        }
    }
}
