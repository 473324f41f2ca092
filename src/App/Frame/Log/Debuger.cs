using System.Diagnostics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>The application's log: code writes to it from any thread, whoever shows or keeps the messages listens.</summary>
[StackTraceHidden]
public sealed class Debuger
{
    /// <summary>Enough for what the program says itself. Replies of services are logged, too, and may have any length.</summary>
    const int LongestText = 10_000;

    readonly List<string> whiteList = [];
    bool enableLog = true;

    /// <summary>Called on the thread that logs.</summary>
    public event Action<LogType, string>? Written;

    public static Debuger It => Application.Current.Part<Debuger>();

    /// <summary>
    /// Whether the log is on. While it is off, only exceptions pass, and messages that contain an entry of the <see cref="WhiteList"/>.
    /// </summary>
    public static bool EnableLog { get => It.enableLog; set => It.enableLog = value; }

    /// <summary>Parts of messages that pass while the log is off. Fill the list before other threads log: it has no lock.</summary>
    public static List<string> WhiteList => It.whiteList;

    public static void Log(object? message) => It.Write(LogType.Log, message);

    public static void LogWarning(object? message) => It.Write(LogType.Warning, message);

    public static void LogError(object? message) => It.Write(LogType.Error, message);

    /// <param name="context">What the message is about. It is named behind the text, a node or component by its path.</param>
    public static void Log(object? message, object? context) => It.Write(LogType.Log, message, context);

    /// <inheritdoc cref="Log(object, object)"/>
    public static void LogWarning(object? message, object? context) => It.Write(LogType.Warning, message, context);

    /// <inheritdoc cref="Log(object, object)"/>
    public static void LogError(object? message, object? context) => It.Write(LogType.Error, message, context);

    public static void LogException(Exception exception) => It.Written?.Invoke(LogType.Exception, exception.ToString());

    void Write(LogType type, object? message, object? context = null)
    {
        string text = message?.ToString() ?? "";
        if (!enableLog && !whiteList.Exists(text.Contains)) return;
        if (text.Length > LongestText) text = $"{text.AsSpan(0, LongestText)}… ({text.Length} characters)";
        var node = context as Node ?? (context as Component)?.Node;
        Written?.Invoke(type, context is null ? text : $"{text} ({node?.Path ?? context})");
    }
}
