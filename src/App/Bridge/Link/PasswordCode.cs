namespace Wheelhouse.Bridge;

/// <summary>What a coded message is about.</summary>
public enum ZylSendMessageType { SSID = 1, Password = 2, MultiCastIP = 4, LocalIP = 8 }

/// <summary>Spells a text by the lengths of datagrams, which can be seen from outside a network.</summary>
public static class PasswordCode
{
    /// <summary>The longest datagram of all codes.</summary>
    public const int Longest = 558;

    static readonly int[] start = [23, 43, 23, 43];

    /// <summary>The start, then the type, the text's length, its characters' lower bytes and a checksum.</summary>
    public static int[] GetSendSizeOfMessage(ZylSendMessageType type, string message)
    {
        byte[] characters = [.. message.Select(character => (byte)character)];
        byte sum = (byte)-characters.Sum(character => character + 1);
        return [.. start, Encode((byte)type), Encode((byte)message.Length), .. characters.Select(Encode), Encode(sum)];
    }

    /// <summary>Groups of 20 lengths with gaps between them, which no code falls into.</summary>
    static int Encode(byte value) => value % 20 + value / 20 * 40 + 63;
}
