using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>What all layouts ask about the networks of this machine.</summary>
public static class WiFiSettings
{
    const int LongestShownName = 25;

    public static ZylNativeController Machine => ZylControllerManager.Instance.GetNativeController();

    /// <summary>The password that is remembered for a network, or null.</summary>
    public static string? Remembered(string? name) => Password(ZylConnectionController.Instance.GetWiFiPassword(name));

    /// <summary>The password in an answer; null for the answer that stands for none.</summary>
    public static string? Password(string? answer) => answer == ZylConnectionController.InvalidPassword ? null : answer;

    /// <summary>A name as it fits into a line; an emoji is not cut in half.</summary>
    public static string Shorten(string name, int longest = LongestShownName) =>
        name.Length <= longest ? name : name.Truncate(longest) + "...";
}
