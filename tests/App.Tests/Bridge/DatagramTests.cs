/*
 * Checks two senders of datagrams: the service by which applications announce themselves and find
 * each other, and the server that spells a password through datagram lengths. The constructor
 * binds `other` to a free port and writes that port into the configuration before Start, so
 * `other` hears what the application sends and Broadcast reaches the application. Time in the
 * application passes only through Headless, while receiving waits in real time.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using App.Tests.Frame;
using Engine.Tests;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

/// <summary>These tests use real sockets, on this machine alone, and so wait in real time.</summary>
public sealed class DatagramTests : FrameTest
{
    readonly UdpClient other = new(AddressFamily.InterNetwork) { EnableBroadcast = true };
    readonly int port;

    public DatagramTests()
    {
        other.Client.Bind(new IPEndPoint(IPAddress.Any, 0));   // shared only afterwards, so that the port is nobody else's
        other.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        other.Client.ReceiveTimeout = Patience.Milliseconds;
        port = ((IPEndPoint)other.Client.LocalEndPoint!).Port;
        File.WriteAllText(PathOf("configuration.json"),
            $$"""{"Everyone":"127.255.255.255","AnnouncementPort":{{port}},"PasswordPort":{{port}},"PasswordSourcePort":0}""");
        Start();
    }

    public override void Dispose()
    {
        base.Dispose();
        other.Dispose();
    }

    /// <summary>
    /// The broadcast address of the loopback network, so nothing leaves this machine.
    /// </summary>
    void Broadcast(ReadOnlySpan<byte> datagram) => other.Send(datagram, new IPEndPoint(IPAddress.Parse("127.255.255.255"), port));

    byte[] Receive()
    {
        var from = new IPEndPoint(IPAddress.Any, 0);
        return other.Receive(ref from);
    }

    [Fact]
    public void Applications_announce_themselves_and_hear_each_other()
    {
        var service = Scene.Root.Add<LANBroadcastService>();
        service.Info = "Müllers room";
        Assert.True(service.StartAnnounceBroadCasting());
        Headless.Seconds(1.1f);
        // The question mark was sent as such: a byte above 127 would have been decoded as U+FFFD.
        Assert.Equal("M?llers room", Encoding.ASCII.GetString(Receive()));

        List<string> heard = [];
        Assert.True(service.StartSearchBroadCasting((address, text) => heard.Add($"{address} {text}")));
        Headless.Seconds(3);
        // An empty datagram is no announcement. It must not appear in `heard` before "room A".
        Broadcast([]);
        Broadcast("room A"u8);   // whatever was sent before arrives before it
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Headless.Run();
            return heard.Count > 0;
        }, Patience.Milliseconds));
        Assert.Equal("We will join", service.Message);
        service.StopBroadCasting();
        Assert.Equal(["127.0.0.1 room A"], heard);
        Assert.False(service.StartAnnouncing());   // the port is closed
        Assert.Equal("Search stopped.", service.Message);
    }

    [Fact]
    public void A_password_is_spelled_by_the_lengths_of_empty_datagrams()
    {
        // The count 3, the bytes 97, 255 and 65 and the checksum 92 add up to 512, a multiple of
        // 256.
        int[] lengths = PasswordCode.GetSendSizeOfMessage(ZylSendMessageType.Password, "aÿ\u0141");
        // 97, 255 and 65 are the characters' lower bytes, 92 the checksum
        Assert.Equal([23, 43, 23, 43, 65, 66, 63 + 17 + 160, 558, 63 + 5 + 120, 63 + 12 + 160], lengths);

        var server = new ZylBroadcastServer();
        Headless.Seconds(1);
        Broadcast("first"u8);
        Assert.Equal("first"u8.ToArray(), Receive());   // so the server has sent nothing yet
        server.StartBoardcast("aÿ\u0141");
        // Starting while a password is being sent changes nothing: the lengths received below are
        // still those of the first.
        server.StartBoardcast("other");
        Headless.Run(2);
        // Two rounds, because the sequence is repeated until it is stopped.
        for (int i = 0; i < 2; i++)
            foreach (int length in lengths) Assert.Equal(new byte[length], Receive());
        server.StopBoardcast();
        Assert.False(server.Running);
        server.StartBoardcast("");
        // After a stop the sequence starts from its beginning. For an empty password both count
        // and checksum are 0, which is sent as 63.
        Assert.Equal([23, 43, 23, 43, 65, 63, 63], Enumerable.Range(0, 7).Select(_ => Receive().Length));
        server.StopBoardcast();
    }
}
