using System.Buffers.Binary;
using System.Net;

namespace Wheelhouse.Bridge;

/// <summary>What a robot says of itself to everyone on its network.</summary>
/// <param name="IsPairing">It has read a pairing code and waits for the application that showed it.</param>
/// <param name="AppID">The application that the robot belongs to, or pairs with.</param>
public sealed record ZylRobotBroadcastMessage(bool IsPairing, string IP, string MAC, ulong AppID)
{
    const int Length = 24;

    /// <summary>Null for a datagram that is something else.</summary>
    public static ZylRobotBroadcastMessage? Read(ReadOnlySpan<byte> datagram)
    {
        if (datagram.Length < Length) return null;
        byte[] data = Configuration.Current.Scrambler.SimpleDecrypt(datagram[..Length]);
        return data is not [0x5A, 0x5B, var flags, _, _, _, ..] ? null : new(
            (flags & 1) != 0,
            string.Join('.', data[6..10]),
            string.Join(':', data[10..16].Select(part => $"{part:X}")),
            BinaryPrimitives.ReadUInt64LittleEndian(data.AsSpan(16)));
    }

    /// <summary>The datagram with which a robot says it.</summary>
    public static byte[] Write(bool isPairing, IPAddress address, ReadOnlySpan<byte> mac, ulong appID)
    {
        Span<byte> message = [0x5A, 0x5B, isPairing ? (byte)1 : (byte)0, 0, 0, 0, .. address.GetAddressBytes(), .. mac, .. new byte[8]];
        BinaryPrimitives.WriteUInt64LittleEndian(message[^8..], appID);
        return Configuration.Current.Scrambler.SimpleEncrypt(message);
    }

    /// <summary>Nobody may speak for another robot, except on this machine.</summary>
    public bool MayComeFrom(IPAddress source) => IPAddress.IsLoopback(source) || source.ToString() == IP;
}
