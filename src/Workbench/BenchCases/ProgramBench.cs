namespace Wheelhouse.Workbench;

/// <summary>Measures the program as a whole.</summary>
sealed class ProgramBench : IBenchCaseList
{
    public IEnumerable<BenchCase> Cases =>
    [
        new("headless", "the speed of the tests' driver, without a window", Clicks),
    ];

    static Figure[] Clicks(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        use.ToMenu();
        double ms = Measure.MedianMs(5, () =>
        {
            for (int i = 0; i < 50; i++)
            {
                use.Click("ViewMenu/Stage/Time_robot");
                use.Run(19);
            }
        });
        return [new("headless: 1,000 frames of the menu, 50 clicks, ms", ms)];
    });
}
