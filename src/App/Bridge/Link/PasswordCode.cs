namespace Wheelhouse.Bridge;

/// <summary>Spells a password by the lengths of datagrams, which can be seen from outside a network.</summary>
public static class PasswordCode
{
    /// <summary>The longest datagram of all codes.</summary>
    public const int Longest = 558;

    /// <summary>Says that a password follows.</summary>
    const byte Password = 2;

    static readonly int[] start = [23, 43, 23, 43];

    /// <summary>The start, then the kind of text, its length, its characters' lower bytes and a checksum.</summary>
    public static int[] GetSendSizeOfMessage(string password)
    {
        byte[] characters = [.. password.Select(character => (byte)character)];
        byte sum = (byte)-characters.Sum(character => character + 1);
        return [.. start, Encode(Password), Encode((byte)characters.Length), .. characters.Select(Encode), Encode(sum)];
    }

    /// <summary>Groups of 20 lengths with gaps between them, which no code falls into.</summary>
    static int Encode(byte value) => value % 20 + value / 20 * 40 + 63;
}
