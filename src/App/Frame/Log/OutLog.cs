using System.Globalization;
using System.Text;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Writes what the main thread logs into a file, a new one each time it is enabled.</summary>
public sealed class OutLog : Component
{
    /// <summary>When a file can't be written, the seconds until the next try, and how many characters wait for it at most.</summary>
    const int Pause = 10, Most = 1 << 20;

    readonly StringBuilder waiting = new();
    string path = "";
    double next;
    bool failed;

    /// <summary>The time of day as log entries show it.</summary>
    internal static string Time => Application.Current.Scene.Now.ToString("T", CultureInfo.CurrentCulture);

    /// <summary>A name in the folder for logs that begins with the present time.</summary>
    internal static string NewFile(string name)
    {
        string time = Application.Current.Scene.Now.ToString("yyyy-MM-dd HH_mm_ss_ms", CultureInfo.InvariantCulture);
        return Path.Combine(Common.GetPersistentDataPath, "Logs", $"[{time}] {name}.txt");
    }

    protected override void OnEnable()
    {
        path = NewFile("AutoOutLog");
        Debuger.It.Written += OnWritten;
    }

    protected override void OnUpdate(float seconds)
    {
        if (waiting.Length == 0 || Scene.Time < next) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.AppendAllText(path, waiting.ToString(), Encoding.UTF8);
            waiting.Clear();
            failed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            next = Scene.Time + Pause;
            if (waiting.Length > Most) waiting.Clear();
            if (!failed) Debuger.LogError($"The log can't be written: {exception.Message}");
            failed = true;
        }
    }

    protected override void OnDisable() => Debuger.It.Written -= OnWritten;

    void OnWritten(LogType type, string message)
    {
        if (Scene.OnMainThread) waiting.Append($"{type}[{Time}]\t{message}\n");
    }
}
