using System.Security.Cryptography;

namespace Wheelhouse.Services;

/// <summary>The salted hash that is stored in place of a password.</summary>
sealed record PasswordHash(byte[] Salt, int Rounds, byte[] Hash)
{
    public static PasswordHash Of(string password, int rounds)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        return new(salt, rounds, Derive(password, salt, rounds));
    }

    public bool Matches(string password) => CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA256, 32);
}
