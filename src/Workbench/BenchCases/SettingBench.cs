/*
 * Opens and closes the settings over the cockpit in a session without a window, and compares the
 * heap before and after. The visits before the first reading warm things up; only the 200 after it
 * count for time and memory.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Measures what the settings leave behind.</summary>
sealed class SettingBench : IBenchCaseList
{
    const int Visits = 200;

    public IEnumerable<BenchCase> Cases => [new("settings", "opens all pages of the settings and closes them, 200 times", OpenAndClose)];

    static Figure[] OpenAndClose(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        CockpitPages.ToCockpit(use);
        for (int i = 0; i < 20; i++) Visit(use);   // fills the log's pages and all caches
        double before = Measure.HeapMegabytes();
        double ms = Measure.MedianMs(Visits, () => Visit(use));
        // The limit of 1 MB for 200 visits allows about 5 KB for each.
        double kept = Measure.HeapMegabytes() - before;
        // A locked pointer shows that the cockpit has the controls again; any other mode gives 1
        // against a limit of 0.
        bool drives = StandaloneControl.Instance!.Pointer == PointerMode.Locked;
        return
        [
            new("settings: a visit to all five pages, ms", ms),
            new($"settings: memory kept after {Visits} visits, MB", kept, 1),
            new("settings: locks left", drives ? 0 : 1, 0),
        ];
    });

    /// <summary>
    /// Starts and ends in the cockpit, so that visits can follow each other.
    /// </summary>
    static void Visit(Headless use)
    {
        use.OpenView(ModuleType.MT_Setting, seconds: 0.05f);
        foreach (string tab in SettingPages.Tabs) use.Click($"ViewSetting/Tabs/{tab}");
        use.Click("ViewSetting/Back");
        use.Run(3);
    }
}
