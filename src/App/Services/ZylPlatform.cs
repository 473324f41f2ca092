using System.Runtime.InteropServices;

namespace Wheelhouse.Services;

/// <summary>The system that the application runs on.</summary>
public static class ZylPlatform
{
    public static bool IOS => OperatingSystem.IsIOS();
    public static bool Android => OperatingSystem.IsAndroid();
    public static bool MacOS => OperatingSystem.IsMacOS();
    public static bool Windows => OperatingSystem.IsWindows();

    public static string Name =>
        IOS ? "iOS"
        : Android ? "Android"
        : MacOS ? "MacOS"
        : Windows ? "Windows"
        : "Linux";

    public static string CurrentPlatform => Name.ToLowerInvariant();

    /// <summary>The system and the processor's kind, such as "Linux x64". It says nothing of the machine's name or its user.</summary>
    public static string DeviceModel => $"{Name} {RuntimeInformation.OSArchitecture.ToString().ToLowerInvariant()}";
}
