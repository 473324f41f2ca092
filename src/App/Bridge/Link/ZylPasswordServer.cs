using System.Net;
using System.Net.Sockets;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// Tells a Wi-Fi password to a device that waits outside the network. Everyone near can read it, so it may only begin
/// when the user asks for it.
/// </summary>
public abstract class ZylPasswordServer
{
    static readonly byte[] nothing = new byte[PasswordCode.Longest];

    CoroutineTool? mCoroutineTool;
    FrameTask? mSendCoroutine;

    protected static int REMOTE_PORT => Configuration.Current.PasswordPort;
    static int LOCAL_PORT => Configuration.Current.PasswordSourcePort;

    public bool Running => mSendCoroutine is { Done: false };

    /// <summary>Repeats the password until it is stopped; another one must wait until then.</summary>
    public void StartBoardcast(string password)
    {
        if (Running) return;
        mCoroutineTool ??= CoroutineTool.CreateCoroutineTool(nameof(ZylBroadcastServer));
        mSendCoroutine = mCoroutineTool.Run(SendRunloop(PasswordCode.GetSendSizeOfMessage(ZylSendMessageType.Password, password)));
    }

    public void StopBoardcast()
    {
        mSendCoroutine?.Stop();
        CoroutineTool.DeleteCoroutineTool(mCoroutineTool);
        mSendCoroutine = null;
        mCoroutineTool = null;
    }

    /// <summary>Gets the socket ready and says where everything goes.</summary>
    protected abstract IPEndPoint Open(UdpClient socket);

    /// <summary>The port is held, and a group joined, only while this runs.</summary>
    IEnumerator<Wait> SendRunloop(int[] lengths)
    {
        using var socket = new UdpClient(LOCAL_PORT);
        var target = Open(socket);
        while (true)
        {
            foreach (int length in lengths) socket.Send(nothing.AsSpan(0, length), target);
            yield return Wait.Seconds(0.025f);
        }
    }
}
