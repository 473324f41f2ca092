/*
 * Measures the published program from outside, the way through menu, cockpit and lab in child
 * processes, and the windowless driver in this process. For the published program, StartOnce
 * follows the log files to learn how far a start has come, and StartBareWindow gives the time of
 * an empty window to compare with. Start and Cockpit each make a temporary folder that their runs
 * share, and delete it even when a run fails.
 */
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
        new("cockpit", "frames and freezes from the menu to the cockpit, into the lab and back; the cockpit's memory", _ => Cockpit()),
        new("headless", "the speed of the tests' driver, without a window", Clicks),
    ];

    /// <summary>The real program, as somebody starts it who has signed in before. Its log tells how far it is.</summary>
    static Figure[] Start(ToolOptions options)
    {
        var data = Directory.CreateTempSubdirectory("wheelhouse-");
        try
        {
            // Reaches the menu once in this process, and closes that session before the published
            // program opens the same folder.
            using (var first = new Session(new() { Data = data.FullName, HasData = true })) first.Use.ToMenu();
            // This start comes before any profile has been written by an earlier one, so it gets
            // its own figure and stays out of the median.
            double unprofiled = StartOnce(data.FullName).Seconds;
            // The list is needed because runs is read several times below; a lazy sequence would
            // start the program again at each reading.
            var runs = Enumerable.Range(1, Starts).Select(_ => StartOnce(data.FullName)).ToList();
            double seconds = Measure.Median(runs.Select(run => run.Seconds));
            return
            [
                new("start: the first time, s", unprofiled),
                new("start: until the first picture, s", seconds),
                new("start: to a bare window's", seconds / Measure.Median(runs.Select(_ => StartBareWindow()))),
                new("start: peak memory in the menu, MB", runs[^1].Megabytes),
            ];
        }
        finally { data.Delete(recursive: true); }
    }

    static (double Seconds, double Megabytes) StartOnce(string data)
    {
        var logs = Directory.CreateDirectory(Path.Combine(data, "Logs"));
        // A line left from an earlier start would end the wait below at once, so the old logs go
        // before the clock starts.
        foreach (var old in logs.GetFiles()) old.Delete();
        long start = TimeProvider.System.GetTimestamp();
        using var program = Process.Start(Published, ["--data", data]);
        try
        {
            WaitFor(Program.FirstPictureLine);
            double seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
            WaitFor("[ViewMenu]");
            // Gives the program up to two seconds in the menu before its peak memory is read,
            // which has to happen while the process still runs.
            program.WaitForExit(TimeSpan.FromSeconds(2));
            return (seconds, program.PeakWorkingSet64 / 1e6);
        }
        finally
        {
            // Asked to end, not killed: the runtime then writes the profile for the next start.
            Process.Start("kill", [$"{program.Id}"]).Dispose();
            // If the program hasn't ended after ten seconds it is killed, so that it doesn't
            // outlive this start.
            if (!program.WaitForExit(TimeSpan.FromSeconds(10))) program.Kill();
        }

        void WaitFor(string line)
        {
            while (!logs.GetFiles().Any(log => File.ReadAllText(log.FullName).Contains(line)))
            {
                // The wait for the exit is also the pause of 5 ms between two looks at the logs.
                // The minute counts from the start of the program, not of this wait: a first
                // picture after 50 s leaves 10 s for the menu's line.
                if (program.WaitForExit(milliseconds: 5) || TimeProvider.System.GetElapsedTime(start).TotalMinutes > 1)
                    throw new InvalidOperationException($"The program never logged \"{line}\"");
            }
        }
    }

    static double StartBareWindow()
    {
        long start = TimeProvider.System.GetTimestamp();
        using var bare = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [BareWindow.ChildCommand]) { RedirectStandardOutput = true })!;
        bare.StandardOutput.ReadLine();
        // The time is taken at the child's first line of output, before the wait for its end, so
        // closing the window doesn't count.
        double seconds = TimeProvider.System.GetElapsedTime(start).TotalSeconds;
        bare.WaitForExit();
        return seconds;
    }

    static Figure[] Cockpit()
    {
        var profiles = Directory.CreateTempSubdirectory("wheelhouse-");
        StayCost[]? first, stays;
        try
        {
            // Both journeys use the same folder, so the second finds what the first left there.
            // The first supplies only its longest gap, the second the figures for each place.
            first = Child.Answer<StayCost[]>(Journey.ChildCommand, profiles.FullName);
            stays = Child.Answer<StayCost[]>(Journey.ChildCommand, profiles.FullName);
        }
        finally { profiles.Delete(recursive: true); }
        // One child without an answer replaces all figures by a single crash, 1 against a limit of
        // 0. The frame measurement starts only if both journeys have answered.
        if (first is null || stays is null
            || Child.Answer<FrameCost>(FrameBench.ChildCommand, "Cockpit") is not { } cockpit)
        {
            return [new("cockpit: crashes", 1, 0)];
        }
        return
        [
            new("the first time: longest gap between pictures, ms", first.Max(static stay => stay.LongestGap)),
            .. stays.Select(static stay => new Figure($"{stay.Place}: processor time a frame, ms", stay.CpuMs)),
            .. stays.Select(static stay => new Figure($"{stay.Place}: longest gap between pictures, ms", stay.LongestGap)),
            .. stays.Select(static stay => new Figure($"{stay.Place}: bytes a frame, median", stay.Bytes)),
            new("cockpit: memory, MB", cockpit.Megabytes),
        ];
    }

    static Figure[] Clicks(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        use.ToMenu();
        // Each of the five passes makes 50 rounds of a click and 19 frames; the name's 1,000
        // frames count the click as the twentieth.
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
