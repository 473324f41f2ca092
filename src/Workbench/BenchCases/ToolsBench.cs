using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Measures how fast the internal tools open, what they cost at rest, and that they leave nothing behind.</summary>
sealed class ToolsBench : IBenchCaseList
{
    public IEnumerable<BenchCase> Cases => [new("tools", "opens the internal tools 50 times, and leaves them open for ten minutes", Tools)];

    static Figure[] Tools(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        use.ToMenu();
        use.Seconds(10);
        double menu = Measure.MedianMs(9, () => use.Seconds(5));
        double first = Measure.Time(() => use.Tap(Key.F12)).TotalMilliseconds;
        use.Seconds(10);
        double rest = Measure.MedianMs(9, () => use.Seconds(5));
        double again = Measure.MedianMs(5, () => use.Tap(Key.F12, Key.F12));
        double openings = Growth(() =>
        {
            for (int i = 0; i < 50; i++) use.Tap(Key.F12, Key.F12);
        });
        use.OpenTool("ChipTz8");
        use.Choose("Tz8Node/Poll/Toggle", "MCNode/Poll/Toggle", "gimbalNode/Poll/Toggle");
        return
        [
            new("tools: first opening, ms", first, 100),
            new("tools: closing and opening again, ms", again, 100),
            new("tools: a page at rest against the menu, times", rest / menu, 1.2),
            new("tools: heap after 50 openings, MB more", openings, 1),
            new("tools: heap after ten minutes of polls, MB more", Growth(() => use.Seconds(600)), 1),
        ];
    });

    /// <summary>How much the heap grows in a second run; the first one fills the logs and caches.</summary>
    static double Growth(Action work)
    {
        work();
        double before = Measure.HeapMegabytes();
        work();
        return Measure.HeapMegabytes() - before;
    }
}
