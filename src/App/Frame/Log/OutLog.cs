using System.Globalization;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Writes what the main thread logs, and the troubles of the others, into a file: a new one each time it is enabled.</summary>
public sealed class OutLog : Component
{
    GrowingFile? file;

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
        file = new(NewFile("AutoOutLog"), byteOrderMark: true);
        Debuger.It.Written += HandleLog;
    }

    protected override void OnUpdate(float seconds) => file!.Write();

    /// <summary>When the program ends it listens on: others still save, and may fail to.</summary>
    protected override void OnDisable()
    {
        if (!Enabled) Debuger.It.Written -= HandleLog;
        file!.Write();
    }

    void HandleLog(LogType type, string message)
    {
        if (Scene.OnMainThread)
        {
            file!.Add($"{type}[{Time}]\t{message}\n");
            if (!Running) file.Write();
        }
        else if (type != LogType.Log)
        {
            Scene.Post(() => HandleLog(type, message));
        }
    }
}
