namespace Wheelhouse.Bridge;

/// <summary>Spells a password by the lengths of datagrams, which can be seen from outside a network.</summary>
public static class PasswordCode
{
    /// <summary>The longest datagram of all codes.</summary>
    public const int Longest = 558;

    static readonly int[] start = [23, 43, 23, 43];

    /// <summary>The start, then the kind of text, its length, its characters' lower bytes and a checksum.</summary>
    public static int[] GetSendSizeOfMessage(ZylSendMessageType type, string? message)
    {
        byte[] characters = [.. (message ?? "").Select(character => (byte)character)];
        byte[] coded = [(byte)type, (byte)characters.Length, .. characters, GetChecksum(characters)];
        return [.. start, .. coded.Select(Encode)];
    }

    static byte GetChecksum(byte[] characters) => (byte)-characters.Sum(character => character + 1);

    /// <summary>Groups of 20 lengths with gaps between them, which no code falls into.</summary>
    static int Encode(byte value) => value % 20 + value / 20 * 40 + 63;
}
