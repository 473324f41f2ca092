using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>The whole program on a data folder of its own, with taps on its robot and its web. It can be started anew.</summary>
public sealed class Installation : IDisposable
{
    /// <summary>The folder of all files, in memory where the system offers that: the stores wait for the disk at every save.</summary>
    static readonly string root = Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath();

    readonly Action<string> fail;
    readonly SteppedClock clock;

    /// <summary>All that share the clock and the network, this one included.</summary>
    readonly List<Installation> neighbours;

    Application? running;
    int complaints;

    /// <param name="fail">Told of every exception that one of the program's guards has caught.</param>
    /// <param name="beside">One with which it shares clock and network.</param>
    public Installation(int seed, Action<string> fail, Installation? beside = null)
    {
        (Seed, this.fail, clock, neighbours) = (seed, fail, beside?.clock ?? new(), beside?.neighbours ?? []);
        Machine = (beside?.Machine.Network ?? new(clock, seed)).Add();
        neighbours.Add(this);
        Start();
    }

    public int Seed { get; }
    public string Folder { get; } = Path.Combine(root, $"wheelhouse-{Path.GetRandomFileName()}");
    public MemoryMachine Machine { get; }
    public RecordingBrowser Browser { get; } = new();
    public TappedWeb Web => field ??= new(fail);

    /// <summary>New at every start, with the replacements of the one before.</summary>
    public TappedLibrary Library { get; private set; } = null!;

    /// <summary>The program in use. From here on, static classes belong to it. A frame of it is a frame of its neighbours, too.</summary>
    public Headless Use
    {
        get
        {
            running?.Enter();
            return field;
        }
        private set;
    } = null!;

    /// <summary>A second one on the same network, which ends with this one.</summary>
    public Installation AddNeighbour() => new(Seed + 1_000_000, fail, this);

    /// <summary>Whether nothing was logged as a warning or an error meanwhile, which is how most readers refuse.</summary>
    public bool Quietly(Action read)
    {
        int before = complaints;
        read();
        return complaints == before;
    }

    /// <summary>Runs frames until something has happened, and tells whether it has.</summary>
    public bool Await(Func<bool> happened, float seconds = 5)
    {
        for (int frame = 0; frame < seconds * 60 && !happened(); frame++) Use.Run();
        return happened();
    }

    public void Start()
    {
        Platform platform = new() { Fonts = Program.Fonts, Browser = Browser, Clock = clock, Random = new(Seed), Report = _ => { } };
        var started = (ToolWiring.In(Folder) with { Country = "DE", Intercept = Web.Before }).Start(platform, OnWritten);
        running = started;
        Use = new(started.Scene, clock, step: () =>
        {
            foreach (var other in neighbours) other.running?.Scene.WaitForWork();
            foreach (var other in neighbours)
                if (other.running is { } neighbour) Headless.Step(neighbour.Scene);
            started.Enter();
        });
        var (outside, robot) = (Outside.Current, Steps.Robot);
        outside.Web = Web;
        outside.Rooms = Machine;
        outside.IsOnline = static () => true;
        robot.Machine.Pictures = robot.Machine.Documents = Path.Combine(Folder, "Shared");

        // The bridge keeps the library that it finds at its start; the workbench's steps want the robot itself
        outside.Device = Library = new(robot) { Replaced = Library?.Replaced ?? [] };
        Await(() => Library.IsInUse);
        outside.Device = robot;
    }

    public void Stop()
    {
        running?.Scene.WaitForWork();
        running?.Scene.Close();
        running?.Scene.WaitForWork();   // it may be writing into the folder
        running = null;
    }

    public void Dispose()
    {
        foreach (var one in neighbours)
        {
            one.Stop();
            Directory.Delete(one.Folder, recursive: true);
        }
    }

    void OnWritten(LogType type, string message)
    {
        if (type != LogType.Log) Interlocked.Increment(ref complaints);
        if (type == LogType.Exception) fail(message);
    }
}
