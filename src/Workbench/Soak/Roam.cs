using Engine;

namespace Wheelhouse.Workbench;

/// <summary>
/// A user who roams the whole program from an empty data folder: errand after errand, with the way back to the menu after each,
/// over quitting and starting again. The seed decides everything, so it repeats a failure.
/// </summary>
/// <param name="seconds">Of the engine's time; the last way to the menu comes on top.</param>
/// <param name="folder">Everything that is written goes here.</param>
public sealed class Roam(int seed, int seconds, string folder)
{
    /// <summary>Megabytes that the heap may gain while the caches of texts, templates and meshes fill.</summary>
    const double MostGrowth = 25;

    readonly SteppedClock clock = new();
    readonly Random random = new(seed);
    readonly Dictionary<string, int> presses = [];
    readonly List<double> heaps = [];
    readonly List<WeakReference> closed = [];
    readonly List<Errand> errands = [];
    (RoamedApp App, RoamingUser User)? running;
    Errand? last;

    public RoamReport Report { get; } = new();

    /// <summary>Where each step is printed.</summary>
    public TextWriter? Steps { get; init; }

    /// <summary>Whether nothing else runs in this process, so that its heap and its children can be judged.</summary>
    public bool OwnsProcess { get; init; }

    /// <summary>Runs after each start of the program: the moment for a test to plant a fault.</summary>
    public Action<Headless>? Started { get; init; }

    Journal Journal => field ??= new(Report, () => Seconds, Steps);

    double Seconds => (clock.GetUtcNow() - new SteppedClock().GetUtcNow()).TotalSeconds;

    /// <summary>Does the next errand. False after the last, when the program has been closed.</summary>
    public bool Next(IGraphics? graphics = null)
    {
        try
        {
            bool goesOn = DoErrand(running ??= Start(graphics));
            if (!goesOn || Seconds >= seconds) Stop();
        }
        catch (Exception error)
        {
            Journal.Fail(error.ToString());
            return false;
        }
        Report.Seconds = Seconds;
        return Seconds < seconds;
    }

    (RoamedApp, RoamingUser) Start(IGraphics? graphics)
    {
        if (Seconds > 0) Journal.Reach(Milestone.StartedAgain);
        Journal.Step("the program starts");
        var app = new RoamedApp(folder, clock, random.Next(), Journal, graphics);
        var user = new RoamingUser(app, Journal, presses);
        user.Pause(2);
        Started?.Invoke(app.Use);
        return (app, user);
    }

    /// <returns>False when the program is to be closed.</returns>
    bool DoErrand((RoamedApp App, RoamingUser User) run)
    {
        var (app, user) = run;
        // Most errands begin in the menu, so after a start that mostly comes first
        if (app.Scene.Time > 3 || random.OneIn(3)) user.Do(NextErrand(), seconds - Seconds);
        if (random.OneIn(20)) return false;   // the window is closed on whatever page
        if (!user.GoHome()) return false;
        if (app.Window.Closed) Journal.Reach(Milestone.QuitFromMenu);
        else if (OwnsProcess) CheckHeap();
        return !app.Window.Closed;
    }

    /// <summary>None comes again before all have had their turn.</summary>
    Errand NextErrand()
    {
        if (errands.Count == 0) errands.AddRange(Errand.All);
        last = last?.Then ?? random.Pick(errands);
        errands.Remove(last);
        return last;
    }

    void Stop()
    {
        Journal.Step("the program is closed");
        running!.Value.App.Dispose();
        closed.Add(new(running.Value.App.Scene));
        running = null;
        if (OwnsProcess && !SpinWait.SpinUntil(static () => Children() == "", TimeSpan.FromSeconds(10)))
            Journal.Fail($"Child processes are left: {Children()}");
    }

    void CheckHeap()
    {
        double heap = Measure.HeapMegabytes();
        Steps?.WriteLine(FormattableString.Invariant($"heap {heap:0.0} MB, process {Environment.WorkingSet / 1e6:0} MB"));
        heaps.Add(heap);
        // A buffer or pool that reaches its full size rises once; a leak goes on rising
        double largestRise = heaps.Zip(heaps.Skip(1), static (before, after) => after - before).Append(0).Max();
        Report.HeapGrowth = Math.Max(Report.HeapGrowth, heap - heaps[0] - largestRise);
        if (closed.Count(static scene => scene.IsAlive) > 1) Journal.Fail("Programs that were closed stay in memory");
        if (Report.HeapGrowth > MostGrowth) Journal.Fail($"The heap has grown by more than {MostGrowth} MB");
    }

    /// <summary>The names of this process's children, as Linux lists them.</summary>
    static string Children() => !OperatingSystem.IsLinux() ? "" : string.Join(", ",
        Directory.EnumerateDirectories("/proc").Select(static process => StatusOf(process).Split('(', ')'))
            .Where(static parts => parts is [_, _, .., var rest] && rest.Split(' ')[2] == $"{Environment.ProcessId}")
            .Select(static parts => parts[1]));

    static string StatusOf(string process)
    {
        try { return char.IsDigit(process[^1]) ? File.ReadAllText($"{process}/stat") : ""; }
        catch (IOException) { return ""; }   // it has ended meanwhile
    }
}
