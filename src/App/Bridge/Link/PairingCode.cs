using System.Buffers.Binary;
using System.Text;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Bridge;

/// <summary>The text of the code that a robot's camera reads to join a Wi-Fi network and find the application there.</summary>
public static class PairingCode
{
    /// <summary>The bytes of the longest password. Robots misread a code with longer ones: tell the user.</summary>
    public const int LongestPassword = 31, LongestName = 63;

    /// <summary>Says that the code ends with the access point's address.</summary>
    const int WithAccessPoint = 0x800;

    /// <param name="accessPoint">The six bytes of its address; none when it isn't known.</param>
    public static string Write(ulong appId, string ssid, string password, byte[] accessPoint)
    {
        byte[] name = Encoding.UTF8.GetBytes(ssid), secret = Encoding.UTF8.GetBytes(password);
        byte[] start = new byte[10];
        int header = name.Length | secret.Length << 6 | (accessPoint is [] ? 0 : WithAccessPoint);
        BinaryPrimitives.WriteUInt16LittleEndian(start, (ushort)header);
        BinaryPrimitives.WriteUInt64LittleEndian(start.AsSpan(2), appId);
        byte[] country = Encoding.UTF8.GetBytes(ZylCountryCodeManager.defaultManager.CountryCode);
        byte[] code = ZylCommonAlgorithm.SimpleEncrypt([.. start, .. country, .. name, .. secret, .. accessPoint]);
        return ZylCommonAlgorithm.Base64Encode(code);
    }
}
