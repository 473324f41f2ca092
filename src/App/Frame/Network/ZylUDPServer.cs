using System.Net;
using System.Net.Sockets;

namespace Wheelhouse.Frame;

/// <summary>Takes a datagram and its sender with the code 0, or neither with <see cref="ZylUDPServer.Error"/>.</summary>
public delegate void ZylUDPServerRecvHandler(int errorCode, byte[] data, IPAddress source);

/// <summary>Hears datagrams on a port, which others may share, and sends some from it.</summary>
/// <param name="longest">Datagrams are cut to so many bytes.</param>
public sealed class ZylUDPServer(int port, int longest = ZylUDPServer.ServerRecvBufferSize)
{
    /// <summary>Reported when no more datagrams will come until the server is started again.</summary>
    public const int Error = 255;

    public const int ServerRecvBufferSize = 256;

    readonly int m_ServerPort = port;
    readonly Inbox<(UdpClient Via, byte[] Data, IPAddress Source)> m_Inbox = new();
    volatile UdpClient? m_ServerSocket;

    /// <summary>Called on the main thread, never for an empty datagram.</summary>
    public ZylUDPServerRecvHandler? MessageHandler { get; set; }

    /// <summary>Opens the port; true when it is open afterwards, also when it was before.</summary>
    public bool Start()
    {
        if (m_ServerSocket is null && !Open()) return false;
        Debuger.Log("[VTL] Conn: UDP Started");
        return true;
    }

    bool Open()
    {
        var opened = new UdpClient(AddressFamily.InterNetwork) { EnableBroadcast = true };
        try
        {
            opened.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            opened.Client.Bind(new IPEndPoint(IPAddress.Any, m_ServerPort));
        }
        catch (SocketException e)
        {
            Debuger.LogError($"[VTL] Conn: UDP Start With Exception: {e.Message}");
            opened.Dispose();
            OnRecvUDPMessage(Error, [], IPAddress.None);
            return false;
        }
        m_ServerSocket = opened;
        _ = Receive(opened);
        return true;
    }

    public void Stop()
    {
        if (Interlocked.Exchange(ref m_ServerSocket, null) is not { } closing) return;
        try
        {
            closing.Dispose();
            Debuger.Log("[VTL] Conn: UDP Stopped...");
        }
        catch (SocketException e)
        {
            Debuger.LogError($"[VTL] Conn: UDP Stop With Exception: {e.Message}");
        }
    }

    /// <summary>Drops the datagrams that have arrived but were not handed on yet.</summary>
    public void DropPending()
    {
        if (m_ServerSocket == null) return;
        Stop();
        Start();
    }

    public bool SendDataTo(string targetIp, int port, byte[] data)
    {
        if (data.Length == 0) return false;
        try
        {
            var socket = m_ServerSocket ?? throw new SocketException((int)SocketError.NotConnected);
            return socket.Send(data, new IPEndPoint(IPAddress.Parse(targetIp), port)) == data.Length;
        }
        catch (Exception e) when (e is SocketException or FormatException)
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
                byte[] data = datagram.Buffer.Length > longest ? datagram.Buffer[..longest] : datagram.Buffer;
                if (data.Length == 0) continue;
                var source = datagram.RemoteEndPoint.Address;
                if (m_Inbox.TryAdd($"{source}", (from, data, source))) ZylThreading.DispatchOnMainThread(HandOn);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            if (from != m_ServerSocket) return;   // it was stopped
            Debuger.LogError($"[VTL] Conn: UDP AsyncRecvCallback Exception: {e.Message}");
            Stop();
            OnRecvUDPMessage(Error, [], IPAddress.None);
        }
    }

    void HandOn()
    {
        // It may have been on its way when the server was stopped
        if (m_Inbox.TryTake(out var taken) && taken.Item.Via == m_ServerSocket) OnRecvUDPMessage(0, taken.Item.Data, taken.Item.Source);
    }

    void OnRecvUDPMessage(int errorCode, byte[] data, IPAddress source) =>
        ZylThreading.DispatchOnMainThread(() => MessageHandler?.Invoke(errorCode, data, source));
}
