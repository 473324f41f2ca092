/*
 * Checks a request's signature in the constructor, before the body is parsed, and then hands out
 * its fields, each tested only when it is asked for. The indexer turns a missing field into an
 * empty string, while the methods that test a field throw a RefusedException, which
 * AccountService.Reply turns into a reply with a code. Passwords are read through Secret, which
 * deciphers them if the request's header says so.
 */
using System.Collections.Specialized;
using System.Security.Cryptography;
using System.Text;
using System.Web;

namespace Wheelhouse.Services;

/// <summary>The fields of a request whose signature is right.</summary>
sealed class AccountForm
{
    /// <summary>
    /// The order is part of the signature: each name is joined with its value in this sequence,
    /// without separators, so another order gives another hash.
    /// </summary>
    static readonly string[] signed = ["AppId-Mc", "ClientName-Mc", "DeviceId-Mc", "InvokeId-Mc", "Timestamp-Mc"];

    readonly NameValueCollection fields;
    readonly AccountSettings settings;
    readonly bool enciphered;

    /// <summary>A field of the form; empty when it is missing.</summary>
    public string this[string name] => fields[name] ?? "";

    public string Password => Secret("password");

    public AccountForm(HttpRequestMessage request, string body, AccountSettings settings)
    {
        string text = string.Concat(signed.Select(name => name + request.Header(name)));
        byte[] signature = HMACSHA1.HashData(Encoding.ASCII.GetBytes(settings.Key), Encoding.ASCII.GetBytes(text));
        if (request.Header("Sign-Mc") != Convert.ToBase64String(signature)) throw new RefusedException(Refusal.BadSignature);
        (fields, this.settings, enciphered) = (HttpUtility.ParseQueryString(body), settings, request.Header("Encrypted-Mc") == "1");
    }

    /// <summary>The password, if it has eight characters with a letter and a digit among them.</summary>
    public string StrongPassword() => Password is { Length: >= 8 } password && password.Any(char.IsLetter) && password.Any(char.IsDigit)
        ? password
        : throw new RefusedException(Refusal.WeakPassword);

    /// <summary>The hash of a strong password that is written twice.</summary>
    public PasswordHash NewPassword() => Password == Secret("confirmPassword")
        ? PasswordHash.Of(StrongPassword(), settings.Rounds)
        : throw new RefusedException(Refusal.PasswordsDiffer);

    public string Phone() => this["phone"] is { Length: >= 5 and <= 15 } phone && phone.All(char.IsAsciiDigit)
        ? phone
        : throw new RefusedException(Refusal.BadPhone);

    public string Email() => this["email"] is var email && email.Split('@') is [not "", not ""] && !email.Any(char.IsWhiteSpace)
        ? email
        : throw new RefusedException(Refusal.BadEmail);

    string Secret(string name)
    {
        if (!enciphered) return this[name];
        byte[] key = Encoding.UTF8.GetBytes(settings.Key);
        // A longer key is cut to its first 16 bytes and a shorter one filled up with zeros,
        // because AES takes only certain key lengths.
        Array.Resize(ref key, 16);
        using var aes = Aes.Create();
        aes.Key = key;
        try
        {
            // Text that isn't hexadecimal raises a FormatException and a wrong length or padding a
            // CryptographicException; both are refused as a bad request.
            return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromHexString(this[name]), Encoding.UTF8.GetBytes(settings.Vector)));
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            throw new RefusedException(Refusal.BadRequest);
        }
    }
}
