using System.Diagnostics;
using System.Globalization;
using Engine;
using Engine.Desktop;
using Newtonsoft.Json;

namespace Wheelhouse.Tools;

/// <summary>
/// Measures what a frame of a page costs beside one of a bare window. Each runs in a process of its own, one after the other.
/// </summary>
static class Bench
{
    const string Bare = "bare window", BarePicture = "bare window with a moving picture";

    /// <summary>What one process has measured.</summary>
    sealed record Result(string Name, double Ms, double Allocated, double FirstFrame, double Memory);

    /// <summary>Measures everything and prints a table, or one JSON object.</summary>
    public static bool Run(Options options)
    {
        var results = new List<Result>();
        foreach (string name in (string[])[Bare, BarePicture, .. Pages.All.Keys])
        {
            if (Measure(name) is not { } result) return false;
            results.Add(result);
        }
        var first = results.Find(result => result.Name == "Menu")!;
        double bare = results[0].Ms;
        if (options.Json)
        {
            Console.WriteLine(JsonConvert.SerializeObject(new
            {
                pages = results.Select(r => new { name = r.Name, ms = r.Ms, ratio = r.Ms / bare, allocated = r.Allocated }),
                firstFrame = first.FirstFrame,
                memory = first.Memory,
            }));
            return true;
        }
        Console.WriteLine("                                      ms   ratio   bytes a frame   first frame   memory");
        foreach (var r in results)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{r.Name,-34}{r.Ms,7:0.00}{r.Ms / bare,8:0.0}{r.Allocated,16:0}{r.FirstFrame,12:0.00} s{r.Memory,6:0} MB"));
        return true;
    }

    /// <summary>In its own process: measures one page and prints the result.</summary>
    public static bool Page(Options options, string name)
    {
        var meter = new FrameMeter();
        double allocated = 0;
        if (name is Bare or BarePicture)
        {
            using var window = new BareWindow(meter, name == BarePicture);
            window.Run();
        }
        else
        {
            DesktopWindow.Run(new("Wheelhouse", options.Width, options.Height), window => new MeteredStage(
                Program.Start(options, new() { Fonts = Program.Fonts, Window = window }).Scene,
                meter, window, Pages.All[name], bytes => allocated = bytes));
        }
        using var process = Process.GetCurrentProcess();
        Console.WriteLine(JsonConvert.SerializeObject(new Result(name, meter.Milliseconds, allocated, meter.FirstFrame, process.PeakWorkingSet64 / 1e6)));
        return true;
    }

    static Result? Measure(string name)
    {
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["bench", name, "--data", Directory.CreateTempSubdirectory().FullName])
        {
            RedirectStandardOutput = true,
        })!;
        string answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? JsonConvert.DeserializeObject<Result>(answer) : null;
    }
}
