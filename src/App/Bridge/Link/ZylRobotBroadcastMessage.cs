using System.Buffers.Binary;
using System.Net;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>What a robot says of itself to everyone on its network.</summary>
/// <param name="IsPairing">It has read a pairing code and waits for the application that showed it.</param>
/// <param name="AppID">The application that the robot belongs to, or pairs with.</param>
public sealed record ZylRobotBroadcastMessage(bool IsPairing, string IP, string MAC, ulong AppID)
{
    const int Length = 24;

    static readonly ZylRobotBroadcastMessage invalid = new(false, "", "", 0);

    /// <summary>Whether the datagram was such a message; false when it is something else.</summary>
    public bool IsValid => IP != "";

    /// <summary>When the message was heard, in the scene's seconds. A repeated message is equal all the same.</summary>
    public float UpdateTime { get; private init; }

    public static ZylRobotBroadcastMessage Read(ReadOnlySpan<byte> datagram)
    {
        if (datagram.Length < Length) return invalid;
        byte[] data = ZylCommonAlgorithm.SimpleDecrypt(datagram[..Length]);
        return data is not [0x5A, 0x5B, var flags, _, _, _, ..] ? invalid : new ZylRobotBroadcastMessage(
            (flags & 1) != 0,
            string.Join('.', data[6..10]),
            string.Join(':', data[10..16].Select(part => $"{part:X}")),
            BinaryPrimitives.ReadUInt64LittleEndian(data.AsSpan(16)))
        {
            UpdateTime = (float)Application.Current.Scene.Time,
        };
    }

    /// <summary>The datagram with which a robot says it.</summary>
    public static byte[] Write(bool isPairing, IPAddress address, ReadOnlySpan<byte> mac, ulong appID)
    {
        Span<byte> message = [0x5A, 0x5B, isPairing ? (byte)1 : (byte)0, 0, 0, 0, .. address.GetAddressBytes(), .. mac, .. new byte[8]];
        BinaryPrimitives.WriteUInt64LittleEndian(message[^8..], appID);
        return ZylCommonAlgorithm.SimpleEncrypt(message);
    }

    /// <summary>Whether the message may come from an address. Nobody may speak for another robot, except on this machine.</summary>
    public bool MayComeFrom(IPAddress source) => IPAddress.IsLoopback(source) || source.ToString() == IP;

    public bool Equals(ZylRobotBroadcastMessage? other) =>
        other is not null && (IsPairing, IP, MAC, AppID) == (other.IsPairing, other.IP, other.MAC, other.AppID);

    public override int GetHashCode() => HashCode.Combine(IsPairing, IP, MAC, AppID);
}
