namespace Engine.Tests;

/// <summary>A test that needs what only Linux has, such as a virtual screen. Elsewhere it is skipped.</summary>
public sealed class LinuxFactAttribute : FactAttribute
{
    public const string Reason = "It runs on Linux only";

    public LinuxFactAttribute() => Skip = OperatingSystem.IsLinux() ? null : Reason;
}
