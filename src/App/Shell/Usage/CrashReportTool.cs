using Newtonsoft.Json;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Notes errors that nobody handled in a file beside the usage figures. Like those, they are never sent.</summary>
sealed class CrashReportTool : ConsentedComponent
{
    /// <summary>An error that comes in every frame must not fill the disk.</summary>
    const int MostPerRun = 100;

    /// <summary>The user that every note names, so that none names a person.</summary>
    const string UserId = "Vyrmek";

    readonly GrowingFile file = new(Path.Combine(Common.GetPersistentDataPath, "data", "crashes.jsonl"));
    readonly Application application = Application.Current;
    readonly HashSet<string> noted = [];

    protected override void Initilize()
    {
        Debuger.It.Written += OnWritten;
        AppDomain.CurrentDomain.UnhandledException += OnFatal;
        AtEnd(() =>
        {
            Debuger.It.Written -= OnWritten;
            AppDomain.CurrentDomain.UnhandledException -= OnFatal;
        });
    }

    void OnFatal(object sender, UnhandledExceptionEventArgs fatal)
    {
        application.Enter();
        OnWritten(LogType.Exception, $"{fatal.ExceptionObject}");
    }

    /// <summary>Takes an error from any thread, and writes it at once, since there may be no next frame.</summary>
    void OnWritten(LogType type, string error)
    {
        if (type != LogType.Exception || !IsAllowed) return;
        lock (noted)
        {
            if (noted.Count == MostPerRun || !noted.Add(error)) return;
            string kind = error.Split([':', '\n'], 2)[0].Trim();
            var note = new { time = Scene.Now, user = UserId, version = Application.Version, type = kind, stack = error };
            file.Add(JsonConvert.SerializeObject(note) + "\n");
            file.Write();
        }
    }
}
