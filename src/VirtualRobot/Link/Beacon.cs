using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Virtual;

/// <summary>The robot's address on a router, from which it broadcasts and at which it is answered. Nothing leaves this machine.</summary>
sealed class Beacon(Socket socket, Configuration configuration) : IDisposable
{
    static ReadOnlySpan<byte> Mac => [0x02, 0x4F, 0x21, 0x00, 0x00, 0x01];

    /// <summary>Reaches every application on this machine that shares the port; 127.0.0.1 would reach only one.</summary>
    readonly IPEndPoint everyone = new(IPAddress.Parse("127.255.255.255"), configuration.BroadcastPort);

    public IPAddress Address { get; } = ((IPEndPoint)socket.LocalEndPoint!).Address;

    /// <summary>Takes the first address that no other robot has; null where there is none, or no ports may be opened.</summary>
    public static Beacon? Open(Configuration configuration)
    {
        for (byte last = 2; last < byte.MaxValue && Outside.Current.OpensPorts; last++)
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true };
            try
            {
                socket.Bind(new IPEndPoint(new IPAddress([127, 0, 2, last]), configuration.AnswerPort));
                return new(socket, configuration);
            }
            catch (SocketException) { socket.Dispose(); }
        }
        return null;
    }

    public void Broadcast(bool isPairing, ulong appID)
    {
        try { socket.SendTo(ZylRobotBroadcastMessage.Write(isPairing, Address, Mac, appID), everyone); }
        catch (SocketException error) { Debuger.LogWarning($"The robot can't broadcast: {error.Message}"); }
    }

    /// <summary>Whether that application has sent its id since the last look.</summary>
    public bool HasAnswer(ulong appID)
    {
        Span<byte> datagram = stackalloc byte[64];
        bool answered = false;
        try
        {
            while (socket.Poll(0, SelectMode.SelectRead))
                answered |= socket.Receive(datagram) == sizeof(ulong) && BinaryPrimitives.ReadUInt64LittleEndian(datagram) == appID;
        }
        catch (SocketException error) { Debuger.LogWarning($"The robot can't receive: {error.Message}"); }
        return answered;
    }

    public void Dispose() => socket.Dispose();
}
