namespace Wheelhouse;

/// <summary>The Wi-Fi of the operating system. Every call may take seconds: none is made on the main thread.</summary>
public interface ISystemWiFi
{
    /// <summary>The networks in reach, one for each name.</summary>
    IReadOnlyList<WiFiNetwork> List();

    /// <summary>The network that the system is on, without searching for others.</summary>
    WiFiNetwork? Current();

    /// <param name="password">Null to use what the system holds for that network.</param>
    bool Join(WiFiNetwork network, string? password);

    bool HasCable();

    /// <summary>Opens the system's own Wi-Fi settings; false where there are none.</summary>
    bool OpenSettings();
}

/// <summary>A Wi-Fi network in reach.</summary>
/// <param name="AccessPoint">Its address, as in "00:1a:2b:03:04:05".</param>
/// <param name="IsKnown">It can be joined without asking for a password.</param>
public sealed record WiFiNetwork(string Name, string AccessPoint, bool IsKnown = false, bool IsCurrent = false);
