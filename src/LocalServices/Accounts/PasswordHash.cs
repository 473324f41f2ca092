using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Wheelhouse.Services;

/// <summary>The salted hash that is stored in place of a password.</summary>
[JsonObject(ItemRequired = Required.Always)]
sealed record PasswordHash(byte[] Salt, int Rounds, byte[] Hash)
{
    /// <summary>Far more than we ever store. With those that a damaged file may name, signing in would never end.</summary>
    const int MostRounds = 2_000_000;

    public static PasswordHash Of(string password, int rounds)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        return new(salt, rounds, Derive(password, salt, rounds));
    }

    public bool Matches(string password) =>
        Rounds is > 0 and <= MostRounds && CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA256, 32);
}
