using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Tells which lines of the log show that something is wrong with the program.</summary>
public static class LogFaults
{
    /// <summary>How the warning about a missing text begins.</summary>
    const string MissingText = "在语言脚本中无法找到Key";

    public static bool IsFault(LogType type, string message) =>
        type is LogType.Error or LogType.Assert or LogType.Exception || message.StartsWith(MissingText, StringComparison.Ordinal);
}
