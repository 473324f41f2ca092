namespace Wheelhouse.Bridge;

/// <summary>What a robot's own network may be called, and its password.</summary>
public static class HotspotRules
{
    public static bool IsName(string name) =>
        name.Length is >= 1 and <= 32 && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');

    public static bool IsPassword(string password) => password.Length is >= 8 and <= 16;
}
