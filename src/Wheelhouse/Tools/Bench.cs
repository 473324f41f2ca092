using System.Diagnostics;
using System.Globalization;
using Engine;
using Newtonsoft.Json;

namespace Wheelhouse.Tools;

/// <summary>
/// Measures what a frame of a page costs beside one of a bare window. Each runs in a process of its own, one after the other.
/// </summary>
static class Bench
{
    const string Bare = "bare window", BarePicture = "bare window with video", Video = "page with video", Clicks = "headless";

    /// <summary>What one process has measured.</summary>
    /// <param name="Allocated">Bytes of a steady frame, one in which nothing is told: the most among the quietest tenth.</param>
    /// <param name="Mean">Bytes of all frames on average, with those in which the robot reports or a bead hits.</param>
    sealed record Result(
        string Name, double Ms, double Processor = 0, double Allocated = 0, double Mean = 0, double FirstFrame = 0, double Memory = 0);

    /// <summary>Measures everything and prints a table, or one JSON object.</summary>
    public static bool Run(Options options)
    {
        var results = new List<Result>();
        foreach (string name in (string[])[Bare, BarePicture, Video, .. Pages.All.Keys])
        {
            if (Measure(name) is not { } result) return false;
            results.Add(result);
        }
        if (Measure(Clicks) is not { } clicks) return false;
        double Ratio(Result result) => result.Ms / results[result.Name == Video ? 1 : 0].Ms;
        if (options.Json)
        {
            Console.WriteLine(JsonConvert.SerializeObject(new
            {
                pages = results.Select(r => new { name = r.Name, ms = r.Ms, ratio = Ratio(r), allocated = r.Allocated, mean = r.Mean }),
                // Every page starts the same way, so there are many readings of it.
                firstFrame = FrameMeter.Median(results.Skip(2).Select(r => r.FirstFrame)),
                memory = results.Single(r => r.Name == "Menu").Memory,
                headless = clicks.Ms,
            }));
            return true;
        }
        Console.WriteLine("                                 ms   ratio  processor ms  bytes: steady   mean   first frame   memory");
        foreach (var r in results)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{r.Name,-28}{r.Ms,7:0.00}{Ratio(r),8:0.0}{r.Processor,14:0.0}"
                + $"{r.Allocated,15:0}{r.Mean,7:0}{r.FirstFrame,12:0.00} s{r.Memory,6:0} MB"));
        Console.WriteLine("\nRatios are to the bare window; that of the page with video is to the bare window with video.");
        Console.WriteLine($"1,000 frames of the menu with 50 clicks, without a window: {clicks.Ms:0} ms");
        return true;
    }

    /// <summary>In its own process: measures one page and prints the result.</summary>
    public static bool Page(Options options, string name)
    {
        var reach = name == Video ? MovingPicture.ShowBehindMenu : Pages.All.GetValueOrDefault(name);
        var result = name is Bare or BarePicture ? OfBareWindow(name)
            : name == Clicks ? OfClicks(options)
            : reach is not null ? OfPage(options, name, reach)
            : null;
        if (result is null) Console.Error.WriteLine($"\"{name}\" can't be measured. There are {string.Join(", ", Pages.All.Keys)}");
        else Console.WriteLine(JsonConvert.SerializeObject(result));
        return result is not null;
    }

    static Result OfBareWindow(string name)
    {
        var meter = new FrameMeter();
        using var window = new BareWindow(meter, name == BarePicture);
        window.Run();
        return Read(name, meter, [0]);
    }

    static Result? OfPage(Options options, string name, Action<Headless> reach)
    {
        var meter = new FrameMeter();
        MeteredStage? stage = null;
        int code = Program.OpenWindow(new("Wheelhouse", options.Width, options.Height, Unpaced: true), window =>
            stage = new(Program.Start(options, new() { Fonts = Program.Fonts, Window = window }).Scene, meter, window, reach));
        return code == 0 ? Read(name, meter, stage!.Allocated) : null;
    }

    static Result OfClicks(Options options)
    {
        var times = new List<double>();
        Session.Silent(options, use =>
        {
            Pages.ToMenu(use);
            while (times.Count < 5)
            {
                long start = TimeProvider.System.GetTimestamp();
                for (int i = 0; i < 50; i++)
                {
                    use.Click("ViewMenu/Stage/Time_robot");
                    use.Run(19);
                }
                times.Add(TimeProvider.System.GetElapsedTime(start).TotalMilliseconds);
            }
            return true;
        });
        return new(Clicks, FrameMeter.Median(times));
    }

    static Result Read(string name, FrameMeter meter, List<double> bytes)
    {
        using var process = Process.GetCurrentProcess();
        return new(name, meter.Milliseconds, meter.Processor, bytes.Order().ElementAt(bytes.Count / 10), bytes.Average(),
            meter.FirstFrame, process.PeakWorkingSet64 / 1e6);
    }

    static Result? Measure(string name)
    {
        var data = Directory.CreateTempSubdirectory();
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["bench", name, "--data", data.FullName])
        {
            RedirectStandardOutput = true,
        })!;
        string answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        data.Delete(recursive: true);
        return process.ExitCode == 0 ? JsonConvert.DeserializeObject<Result>(answer) : null;
    }
}
