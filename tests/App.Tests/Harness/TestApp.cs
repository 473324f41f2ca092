using Engine;
using Engine.Fonts;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Shell;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;

namespace App.Tests;

/// <summary>
/// One installation under test: its folder, and the application that runs on it. Static classes such as the bus and the stores
/// belong to the one that was started, entered or used through <see cref="Headless"/> last.
/// </summary>
public sealed class TestApp
{
    readonly Testbed testbed;
    readonly int seed;
    readonly List<string> complaints = [], expected = [];
    readonly HashSet<string> reported = [];
    Application application = null!;
    Headless headless = null!;

    internal TestApp(Testbed testbed, int seed) => (this.testbed, this.seed) = (testbed, seed);

    public string Folder { get; } = Directory.CreateTempSubdirectory("wheelhouse-").FullName;

    /// <summary>Whether somebody counts as signed in, so that a start goes straight to the menu.</summary>
    public bool IsReturningUser { get; set; } = true;

    /// <summary>Whether the first-run wizard and the tips are still to come; otherwise they count as seen.</summary>
    public bool GetsFirstRun { get; set; }

    /// <summary>Whether the machine of a whole application is on a network.</summary>
    public bool Online { get; set; }

    /// <summary>What was logged since the last start, each line after its level: "Warning: …".</summary>
    public List<string> Log { get; } = [];

    /// <summary>Exceptions that were caught. The test fails unless it takes them out again.</summary>
    public List<Exception> Errors { get; } = [];

    /// <summary>Its place on the testbed's network. Two applications may be given the same.</summary>
    public MemoryMachine Machine { get => field ??= testbed.Network.Add(); set; }

    public TestWindow Window { get; } = new();

    /// <summary>For the next start.</summary>
    public IBrowser? Browser { get; set; } = new RecordingBrowser();

    /// <summary>The local services of a whole application; new at every start.</summary>
    public WatchedService Service { get; private set; } = null!;

    public VirtualDevice Robot => (VirtualDevice)application.Part<Outside>().Device!;

    public Scene Scene => application.Scene;

    /// <summary>Uses the application as a person would.</summary>
    public Headless Headless => Enter().headless;

    /// <summary>Null before the start and after the stop.</summary>
    internal Application? Running { get; private set; }

    /// <summary>Why the test fails: exceptions, errors and missing texts that nobody expected, and expected ones that never came.</summary>
    internal IEnumerable<string> Faults =>
    [
        .. Errors.Select(error => $"Exception: {error}"),
        .. complaints.Where(line => !expected.Exists(line.Contains)).Distinct().Select(line => $"Unexpected in the log: {line}"),
        .. expected.Where(part => !complaints.Exists(line => line.Contains(part))).Select(part => $"Expected, but not logged: {part}"),
    ];

    /// <summary>Starts the application, or starts it anew on the same folder. No frame has run yet.</summary>
    public TestApp Start(Wired wired = Wired.Whole)
    {
        Stop();
        Log.Clear();
        var platform = new Platform
        {
            Fonts = new FontFolder(static _ => { }),
            Window = Window,
            Browser = Browser,
            Clock = testbed.Clock,
            Random = new(seed),
            Report = OnReported,
        };
        if (wired == Wired.Whole) StartWhole(platform);
        else Adopt(wired == Wired.Screens ? WheelhouseApp.Start(platform, Folder) : new(new Scene(platform), Folder));
        if (wired == Wired.BareWithRobot) Wiring.ConnectRobot();
        if (!GetsFirstRun && wired >= Wired.Screens) Wheelhouse.Maintenance.SystemTutorial.SkipFirstRun();
        if (IsReturningUser && wired >= Wired.Screens && Outside.Current.Secrets.Read(AccountManager.UserTokenKey) is null)
            Outside.Current.Secrets.Write(AccountManager.UserTokenKey, WatchedService.KeptToken);
        return this;
    }

    /// <summary>Ends the application as closing its window does. The others on the testbed go on.</summary>
    public void Stop()
    {
        Running?.Scene.WaitForWork();   // it may be writing into the folder
        Running?.Scene.Close();
        Running = null;
    }

    /// <summary>From here on, static classes belong to this application.</summary>
    public TestApp Enter()
    {
        application.Enter();
        return this;
    }

    /// <summary>Errors or missing texts that contain these words must be logged, earlier or later in the test, and don't fail it.</summary>
    public void ExpectErrors(params string[] parts) => expected.AddRange(parts);

    void StartWhole(Platform platform)
    {
        Service = new();
        new Wiring(Folder) { Country = "US", AdjustAccounts = Service.Adjust, Intercept = Service.Watch }.Start(platform, Adopt);
        Outside.Current.IsOnline = () => Online;
        Outside.Current.Rooms = Machine;
    }

    void Adopt(Application started)
    {
        Running = application = started;
        Debuger.It.Written += OnWritten;
        headless = new(started.Scene, step: () =>
        {
            testbed.Step();
            started.Enter();
        });
    }

    void OnReported(Exception error)
    {
        lock (Log)
        {
            Errors.Add(error);
            reported.Add(error.ToString());
        }
    }

    /// <summary>On any thread.</summary>
    void OnWritten(LogType type, string message)
    {
        lock (Log)
        {
            Log.Add($"{type}: {message}");
            if (LogFaults.IsFault(type, message) && !(type == LogType.Exception && reported.Contains(message)))
                complaints.Add($"{type}: {message}");
        }
    }
}
