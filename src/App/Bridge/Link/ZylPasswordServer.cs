using System.Net;
using System.Net.Sockets;
using Engine;

namespace Wheelhouse.Bridge;

/// <summary>
/// Tells a Wi-Fi password to a device that waits outside the network. Everyone near can read it, so it may only begin
/// when the user asks for it.
/// </summary>
public abstract class ZylPasswordServer
{
    static readonly byte[] nothing = new byte[PasswordCode.Longest];

    readonly Scene scene = Application.Current.Scene;
    FrameTask? sending;

    protected Configuration Configuration { get; } = Configuration.Current;

    public bool Running => sending is { Done: false };

    /// <summary>Repeats the password until it is stopped; another one must wait until then.</summary>
    public void StartBoardcast(string password)
    {
        if (!Running) sending = scene.Tasks.Run(Send(PasswordCode.GetSendSizeOfMessage(password)));
    }

    public void StopBoardcast() => sending?.Stop();

    /// <summary>Gets the socket ready and says where everything goes.</summary>
    protected abstract IPAddress Open(UdpClient socket);

    IEnumerator<Wait> Send(int[] lengths)
    {
        using var socket = new UdpClient(Configuration.PasswordSourcePort);
        var target = new IPEndPoint(Open(socket), Configuration.PasswordPort);
        while (true)
        {
            foreach (int length in lengths) socket.Send(nothing.AsSpan(0, length), target);
            yield return Wait.Seconds(0.025f);
        }
    }
}
