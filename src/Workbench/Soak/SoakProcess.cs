using System.Diagnostics;
using System.Globalization;
using Engine;
using Engine.Desktop;
using Newtonsoft.Json;

namespace Wheelhouse.Workbench;

/// <summary>
/// One <see cref="Roam"/> in a process of its own, with a hidden window for photos and videos.
/// So a crash, a hang, the heap and the child processes all belong to one seed.
/// </summary>
sealed class SoakProcess(Roam roam, IWindow window) : IStage
{
    /// <summary>The argument that makes a process run one seed.</summary>
    public const string Command = "soak-seed";

    const string ReportFile = "report.json";

    static readonly TimeSpan longest = TimeSpan.FromMinutes(20);

    bool ended;

    public static RoamReport Run(int seed, int minutes, bool printsSteps)
    {
        var folder = Directory.CreateTempSubdirectory("wheelhouse-");
        var start = new ProcessStartInfo(Environment.ProcessPath!, [Command, $"{seed}", $"{minutes}", folder.FullName])
        {
            RedirectStandardOutput = !printsSteps,
        };
        start.Environment["LP_NUM_THREADS"] = "0";   // the other cores have seeds of their own
        start.Environment["MESA_SHADER_CACHE_DIR"] = folder.FullName;
        using var process = Process.Start(start)!;
        if (!printsSteps) process.BeginOutputReadLine();
        bool exited = process.WaitForExit(longest);
        if (!exited) process.Kill(entireProcessTree: true);
        process.WaitForExit();

        string file = Path.Combine(folder.FullName, ReportFile);
        var report = File.Exists(file) ? JsonConvert.DeserializeObject<RoamReport>(File.ReadAllText(file))! : new();
        if (process.ExitCode != 0) report.Faults.Add(exited ? $"The process ended with code {process.ExitCode}" : "The process hangs");
        folder.Delete(recursive: true);
        return report;
    }

    /// <summary>Roams with one seed and writes the report. It runs in the child process.</summary>
    public static bool RunHere(string seed, string minutes, string folder)
    {
        var roam = new Roam(Number(seed), 60 * Number(minutes), folder) { Steps = Console.Out, OwnsProcess = true };
        int code = DesktopWindow.Run(new("Wheelhouse", 640, 360, Offscreen: true, Unpaced: true), window => new SoakProcess(roam, window));
        Files.Replace(Path.Combine(folder, ReportFile), JsonConvert.SerializeObject(roam.Report));
        return code == 0;

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    InputState IStage.Input { get; } = new();
    void IStage.Resize(int width, int height) { }
    void IStage.Draw(IGraphics graphics) { }
    void IStage.Close() { }

    /// <summary>The window's frame ends after each errand; only then does the GPU free what was disposed.</summary>
    bool IStage.Step(IGraphics? graphics)
    {
        if (graphics is null || ended) return false;
        ended = !roam.Next(graphics);
        if (ended) window.Close();
        return true;
    }
}
