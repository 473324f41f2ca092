using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Accounts;

/// <summary>How the application says who it is, and proves it.</summary>
public static class RequestSignature
{
    /// <summary>Covers the names and values of the headers, in the order of the names.</summary>
    public static string Sign(IEnumerable<KeyValuePair<string, string>> headers, string key)
    {
        string text = string.Concat(headers.OrderBy(one => one.Key, StringComparer.Ordinal).Select(one => one.Key + one.Value));
        return Convert.ToBase64String(HMACSHA1.HashData(Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(text)));
    }

    /// <summary>System and version in the form that the service knows: "AndroidOS-9-1.2.3".</summary>
    public static string GetClientNameMC(string system, string version)
    {
        string[] words = [.. system.Split(' '), "", "", ""];
        bool Is(string name) => system.StartsWith(name, StringComparison.OrdinalIgnoreCase);
        if (Is("Windows")) return $"{words[0]}{words[1]}-{words[2].Trim('(', ')')}-{version}";
        if (Is("Mac")) return $"{words[0]}{words[1]}{words[2]}-{words[3]}-{version}";
        return Is("iPhone") || Is("Android") ? $"{words[0]}{words[1]}-{words[2]}-{version}" : "IOS-11.2-1.1";
    }
}
