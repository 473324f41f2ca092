using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Wheelhouse.Services;

/// <summary>One user, known by an e-mail address or by a phone number.</summary>
[JsonObject(ItemRequired = Required.Always)]
sealed class Account
{
    static readonly TimeSpan tokenLife = TimeSpan.FromDays(90);

    public string Id { get; init; } = RandomNumberGenerator.GetString("123456789", 18);
    public string Email { get; init; } = "";
    public string Phone { get; init; } = "";
    public required PasswordHash Password { get; set; }

    /// <summary>Given out for a forgotten password. So that asking locks nobody out, the old one counts until this is used.</summary>
    [JsonProperty(Required = Required.Default)]
    public PasswordHash? Offered { get; set; }

    public string Name { get; set; } = "";
    public string Country { get; set; } = "";
    public string Gender { get; set; } = "9";

    /// <summary>When each token runs out, by its hash.</summary>
    public Dictionary<string, DateTimeOffset> Tokens { get; } = [];

    /// <summary>
    /// Whether the program has made up address and password, for whoever starts without an account.
    /// Such a user could never sign in again by hand, so the token must not run out.
    /// </summary>
    bool IsMadeUp => Email.EndsWith(".invalid", StringComparison.Ordinal);

    /// <summary>Whether a password is right. Of the user's own and the one offered in its place, the first that is used stays.</summary>
    public bool Admits(string password)
    {
        if (Password.Matches(password)) Offered = null;
        else if (Offered?.Matches(password) == true) ChangePassword(Offered);
        else return false;
        return true;
    }

    /// <summary>Changes the password. Whoever got in with the old one is out.</summary>
    public void ChangePassword(PasswordHash password)
    {
        Password = password;
        Offered = null;
        Tokens.Clear();
    }

    public string GiveToken(DateTimeOffset now)
    {
        foreach (var (hash, end) in Tokens)
            if (end <= now) Tokens.Remove(hash);
        string token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        Tokens[Hash(token)] = IsMadeUp ? DateTimeOffset.MaxValue : now + tokenLife;
        return token;
    }

    public bool Holds(string token, DateTimeOffset now) => Tokens.TryGetValue(Hash(token), out var end) && now < end;

    public void TakeBack(string token) => Tokens.Remove(Hash(token));

    static string Hash(string token) => Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
