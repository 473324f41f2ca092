namespace Engine.Tests;

/// <summary>A table of cases that needs what only Linux has. Elsewhere it is skipped.</summary>
public sealed class LinuxTheoryAttribute : TheoryAttribute
{
    public LinuxTheoryAttribute() => Skip = OperatingSystem.IsLinux() ? null : LinuxFactAttribute.Reason;
}
