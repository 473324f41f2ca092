using System.Diagnostics;

namespace Wheelhouse.Frame;

/// <summary>The latest messages, on a page for each level and for each area whose mark they carry.</summary>
public sealed class LogPages
{
    const int MAX_LOG = 250;

    static readonly string[] levels = Enum.GetNames<LogType>(), areas = ["UC", "VTL", "Tz8"];

    /// <summary>Texts and stack traces. Each hit in a battle logs warnings, so a trace becomes text only when somebody reads it.</summary>
    readonly Queue<object>[] logList_ = [.. logTypeNames_.Select(_ => new Queue<object>())];
    readonly int[] versions = new int[logTypeNames_.Count];
    readonly float[] scrollPos_ = new float[logTypeNames_.Count];

    public LogPages() => Debuger.It.Written += LogCallback;

    public static LogPages It => Application.Current.Part<LogPages>();

    public static IReadOnlyList<string> logTypeNames_ { get; } = [.. levels, .. areas];

    /// <summary>A number that is another one after each change of a page.</summary>
    public int Version(int page) => Volatile.Read(ref versions[page]);

    /// <summary>How far down a page is scrolled. A new message takes its level's page to the end; an area's page stays.</summary>
    public float Scroll(int page)
    {
        lock (logList_) return scrollPos_[page];
    }

    /// <summary>Keeps where the user has scrolled that version of a page, unless a message has taken it to the end since.</summary>
    public void KeepScroll(int page, int version, float position)
    {
        lock (logList_)
            if (page >= levels.Length || version == versions[page]) scrollPos_[page] = position;
    }

    /// <summary>The entries of a page, the oldest first.</summary>
    public string[] Read(int page)
    {
        object[] entries;
        lock (logList_) entries = [.. logList_[page]];
        return Array.ConvertAll(entries, static entry => entry is Lazy<string> trace ? trace.Value : (string)entry);
    }

    public void Clear(int page)
    {
        lock (logList_)
        {
            logList_[page].Clear();
            versions[page]++;
        }
    }

    /// <summary>Called on any thread.</summary>
    [StackTraceHidden]
    void LogCallback(LogType type, string message)
    {
        object? trace = type is LogType.Error or LogType.Warning ? Deferred(new StackTrace()) : null;
        if (type == LogType.Exception && message.IndexOf("\n   at ", StringComparison.Ordinal) is >= 0 and var end)
        {
            trace = message[(end + 1)..];
            message = message[..end];
        }
        string entry = $"[{OutLog.Time}]\t{message}";
        int area = type == LogType.Log ? Array.FindIndex(areas, area => message.Contains($"[{area}]")) : -1;
        lock (logList_)
        {
            Enqueue((int)type, entry);
            if (trace is not null) logList_[(int)type].Enqueue(trace);
            if (area >= 0) Enqueue(levels.Length + area, entry);
            scrollPos_[(int)type] = float.MaxValue;
        }
    }

    static Lazy<string> Deferred(StackTrace trace) => new(() => trace.ToString().TrimEnd());

    void Enqueue(int page, string entry)
    {
        while (logList_[page].Count >= MAX_LOG) logList_[page].Dequeue();
        logList_[page].Enqueue(entry);
        versions[page]++;
    }
}
