using System.Globalization;
using System.Numerics;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Measures the lab with the real browser. What its frame costs is measured like any page's: ./bench LabBlocks Cockpit.</summary>
sealed class LabBench : IBenchCaseList
{
    const int Visits = 10, DraggedFrames = 180;

    public IEnumerable<BenchCase> Cases =>
        [new("lab", "how soon the lab's list shows, how smoothly a block is dragged, and its browser", Lab)];

    static Figure[] Lab(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        var web = new WebUser(use);
        use.ToMenu();
        double listSeconds = Measure.Time(() =>
        {
            use.InFrame(static () => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_LAB));
            web.Await(static () => UIViewRoot.ViewIsExist(ModuleType.MT_LAB) && !UIViewRoot.ViewIsExist(ModuleType.MT_Loading), "the lab");
            use.Click("EntrancePanel/Modules/Programs");
            web.Find("@row");
            web.Await(() => web.View.Pictures > 0, "the list's picture");
        }).TotalSeconds;

        LabWebPages.Click(web, "@row").Settle();
        var grip = LabWebPages.Grip(web, ".blocklySvg .controls_repeat_ext");
        int before = web.View.Pictures;
        double dragMs = Measure.Time(() => web.Drag(grip, grip + new Vector2(360, -200), DraggedFrames)).TotalMilliseconds;
        double pictureMs = dragMs / Math.Max(1, web.View.Pictures - before), megabytes = Processes().Sum(Megabytes);

        for (int visit = 1; ; visit++)
        {
            use.InFrame(static () => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu));
            use.Seconds(4);
            if (visit == Visits) break;
            LabPages.EnterLab(use);
            web.Seconds(0.5f);
        }
        return
        [
            new("lab: from entering until the list can be used, s", listSeconds, 2.5),
            new("lab: from one picture of a dragged block to the next, ms", pictureMs, 1000 / 30.0),
            new("lab: memory of the browser, MB", megabytes, 400),
            new($"lab: browser processes left after {Visits} visits", Processes().Count(), 0),
        ];
    });

    /// <summary>The folders in /proc of this application's browser.</summary>
    static IEnumerable<string> Processes() => Directory.GetDirectories("/proc").Where(IsOfBrowser);

    /// <summary>Whether a process belongs to the browser: it was started with this application's profile, or by one that was.</summary>
    static bool IsOfBrowser(string process) => Read(process, "cmdline").Contains($"--user-data-dir={Common.GetPersistentDataPath}")
        || Field(process, "status", "PPid:") is > 1 and var parent && IsOfBrowser($"/proc/{parent}");

    /// <summary>Shared memory counts in part for each process that has it.</summary>
    static double Megabytes(string process) => Field(process, "smaps_rollup", "Pss:") / 1024.0;

    static int Field(string process, string file, string name) =>
        Read(process, file).Split('\n').FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal)) is { } line
            ? int.Parse(line[name.Length..].Replace("kB", ""), CultureInfo.InvariantCulture) : 0;

    /// <summary>Reads a file about a process; empty for one that has ended meanwhile.</summary>
    static string Read(string process, string file)
    {
        try { return File.ReadAllText(Path.Combine(process, file)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return ""; }
    }
}
