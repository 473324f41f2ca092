using System.Diagnostics;

namespace Wheelhouse.Frame;

/// <summary>The application's log: code writes to it from any thread, whoever shows or keeps the messages listens.</summary>
[StackTraceHidden]
public sealed class Debuger
{
    /// <summary>Called on the thread that logs.</summary>
    public event Action<LogType, string>? Written;

    public static Debuger It => Application.Current.Part<Debuger>();

    public static void Log(string message) => It.Written?.Invoke(LogType.Log, message);

    public static void LogWarning(string message) => It.Written?.Invoke(LogType.Warning, message);

    public static void LogError(string message) => It.Written?.Invoke(LogType.Error, message);

    public static void LogException(Exception exception) => It.Written?.Invoke(LogType.Exception, exception.ToString());
}
