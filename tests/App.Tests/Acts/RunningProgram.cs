using System.Diagnostics;
using Engine;
using Engine.Tests;
using Engine.Tests.Desktop;

namespace App.Tests.Acts;

/// <summary>The built program as a process of its own, with an empty data folder, in a window that fills a virtual screen.</summary>
sealed class RunningProgram : IDisposable
{
    public const int Width = 800, Height = 450;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");
    readonly Process process;
    readonly Task<string> errors;

    public RunningProgram()
    {
        // Tests that run in the background would hand down that some signals are ignored
        var start = new ProcessStartInfo("env",
            ["--default-signal", File, "--data", folder.FullName, "--size", $"{Width}x{Height}", "--language", "en"])
        {
            Environment =
            {
                ["DISPLAY"] = Screen.Name, ["SDL_VIDEODRIVER"] = "x11", ["SDL_AUDIODRIVER"] = "dummy", ["ALSOFT_DRIVERS"] = "null",
            },
            RedirectStandardError = true,
        };
        process = Process.Start(start)!;
        errors = process.StandardError.ReadToEndAsync();
    }

    public static string File => Path.Combine(AppContext.BaseDirectory, "Wheelhouse");

    public VirtualScreen Screen { get; } = new(Width, Height);

    /// <summary>Null while it runs.</summary>
    public int? ExitCode => process.HasExited ? process.ExitCode : null;

    /// <summary>The lines of its log file so far: the level, the time in brackets, a tab and the message.</summary>
    public string[] Log => [.. folder.EnumerateFiles("*AutoOutLog.txt", SearchOption.AllDirectories).SelectMany(ReadLines)];

    /// <summary>The colours at every tenth pixel of every tenth row.</summary>
    public Color[] Picture => Screen.ColorsAt(
        from x in Enumerable.Range(0, Width / 10) from y in Enumerable.Range(0, Height / 10) select (10 * x, 10 * y));

    /// <summary>The end of its log, and what it wrote to the console if it has ended.</summary>
    string LastWords => string.Join('\n', Log.TakeLast(30).Append(errors.IsCompleted ? errors.GetAwaiter().GetResult() : ""));

    public static bool Wait(Func<bool> happened, TimeSpan most)
    {
        for (long start = TimeProvider.System.GetTimestamp(); !happened(); SpinWait.SpinUntil(static () => false, 50))
            if (TimeProvider.System.GetElapsedTime(start) > most) return false;
        return true;
    }

    public void Await(Func<bool> happened, string what)
    {
        Wait(() => happened() || ExitCode is not null, TimeSpan.FromMilliseconds(Patience.Milliseconds));
        if (!happened()) Assert.Fail($"Waited in vain for {what}. The program's last words:\n{LastWords}");
    }

    public void Signal(string name)
    {
        using var kill = Process.Start("sh", ["-c", $"kill -{name} {process.Id}"]);
        kill.WaitForExit();
    }

    public void Dispose()
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
        Screen.Dispose();
        folder.Delete(recursive: true);
    }

    static string[] ReadLines(FileInfo file)
    {
        using var reader = new StreamReader(file.Open(FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n')[..^1];
    }
}
