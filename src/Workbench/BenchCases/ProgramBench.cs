using System.Diagnostics;

namespace Wheelhouse.Workbench;

/// <summary>Measures the program as a whole.</summary>
sealed class ProgramBench : IBenchCaseList
{
    /// <summary>Where ./bench publishes it.</summary>
    const string Published = "out/published/Wheelhouse";

    const int Starts = 5;

    public IEnumerable<BenchCase> Cases =>
    [
        new("start", "start time and memory of the published program", Start),
        new("headless", "the speed of the tests' driver, without a window", Clicks),
    ];

    /// <summary>The real program, as somebody starts it who has signed in before. Its log tells how far it is.</summary>
    static Figure[] Start(ToolOptions options)
    {
        var data = Directory.CreateTempSubdirectory("wheelhouse-");
        try
        {
            using (var first = new Session(new() { Data = data.FullName, HasData = true })) first.Use.ToMenu();
            var runs = Enumerable.Range(1, Starts).Select(run => StartOnce(data.FullName, toMenu: run == Starts)).ToList();
            return
            [
                new("start: until the first picture, s", Measure.Median(runs.Select(run => run.Seconds))),
                new("start: peak memory in the menu, MB", runs[^1].Megabytes),
            ];
        }
        finally { data.Delete(recursive: true); }
    }

    static (double Seconds, double Megabytes) StartOnce(string data, bool toMenu)
    {
        var logs = Directory.CreateDirectory(Path.Combine(data, "Logs"));
        foreach (var old in logs.GetFiles()) old.Delete();
        long start = TimeProvider.System.GetTimestamp();
        using var program = Process.Start(Published, ["--data", data]);
        try
        {
            WaitFor(Program.FirstPictureLine);
            double seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
            if (toMenu)
            {
                WaitFor("[ViewMenu]");
                program.WaitForExit(TimeSpan.FromSeconds(3));
            }
            return (seconds, program.PeakWorkingSet64 / 1e6);
        }
        finally
        {
            program.Kill();
            program.WaitForExit();
        }

        void WaitFor(string line)
        {
            while (!logs.GetFiles().Any(log => File.ReadAllText(log.FullName).Contains(line)))
                if (program.WaitForExit(milliseconds: 5) || TimeProvider.System.GetElapsedTime(start).TotalMinutes > 1)
                    throw new InvalidOperationException($"The program never logged \"{line}\"");
        }
    }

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
