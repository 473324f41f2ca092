namespace Wheelhouse.Computer;

/// <summary>The name of a Wi-Fi network and its password.</summary>
public record WiFiAccess(string Name, string Password)
{
    /// <summary>Keeps the password out of logs.</summary>
    public sealed override string ToString() => Name;
}
