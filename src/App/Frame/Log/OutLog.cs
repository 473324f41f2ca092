using System.Globalization;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Writes what the main thread logs, and the troubles of the others, into a file: a new one each time it is enabled, and when one is full.
/// What comes again within the same second is counted, so that nobody can fill the disk by making the program complain.
/// </summary>
public sealed class OutLog : Component
{
    /// <summary>What follows the time in the names of the log's files.</summary>
    const string Name = "AutoOutLog";

    /// <summary>Bytes after which a new file is begun, and how many files are kept.</summary>
    const int FullFile = 8 << 20, MostFiles = 10;

    /// <summary>The lines of one second, and how often each came again.</summary>
    readonly OrderedDictionary<string, int> lines = [];
    string second = "";
    GrowingFile? file;

    /// <summary>The time of day as log entries show it.</summary>
    internal static string Time => Application.Current.Scene.Now.ToString("T", CultureInfo.CurrentCulture);

    static string Folder => Path.Combine(Common.GetPersistentDataPath, "Logs");

    /// <summary>A name in the folder for logs that begins with the present time.</summary>
    internal static string NewFile(string name)
    {
        string time = Application.Current.Scene.Now.ToString("yyyy-MM-dd HH_mm_ss_ms", CultureInfo.InvariantCulture);
        return Path.Combine(Folder, $"[{time}] {name}.txt");
    }

    protected override void OnEnable()
    {
        Begin();
        Debuger.It.Written += HandleLog;
    }

    protected override void OnUpdate(float seconds)
    {
        if (lines.Count > 0 && second != Time) EndSecond();
        file!.Write();
        if (file.Length > FullFile) Begin();
    }

    /// <summary>Stops writing the log, but not when the program ends: others still save then, and may fail to.</summary>
    protected override void OnDisable()
    {
        if (!Enabled) Debuger.It.Written -= HandleLog;
        EndSecond();
        file!.Write();
    }

    void Begin()
    {
        file = new(NewFile(Name), byteOrderMark: true);
        string folder = Folder;
        Scene.Work(() => DeleteOldest(folder));
    }

    static int DeleteOldest(string folder)
    {
        if (!Directory.Exists(folder)) return 0;
        string[] files = [.. Directory.GetFiles(folder, $"*{Name}.txt").Order(StringComparer.Ordinal).SkipLast(MostFiles)];
        foreach (string file in files) File.Delete(file);
        return files.Length;
    }

    void HandleLog(LogType type, string message)
    {
        if (Scene.OnMainThread)
        {
            Note(type, message);
            if (!Running) file!.Write();
        }
        else if (type != LogType.Log)
        {
            Scene.Post(() => HandleLog(type, message));
        }
    }

    void Note(LogType type, string message)
    {
        string time = Time;
        if (time != second) EndSecond();
        second = time;
        string line = $"{type}[{time}]\t{message}";
        if (lines.TryAdd(line, 0)) file!.Add($"{line}\n");
        else lines[line]++;
    }

    void EndSecond()
    {
        foreach (var (line, again) in lines)
            if (again > 0) file!.Add($"{line} (again, {again} times)\n");
        lines.Clear();
    }
}
