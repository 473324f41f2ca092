using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

/// <summary>A run of the program "ffmpeg" or "ffprobe", with pipes to it. Whatever goes wrong is an <see cref="IOException"/>.</summary>
sealed class Ffmpeg : IDisposable
{
    /// <summary>Sound as the <see cref="Mixer"/> makes it.</summary>
    public static readonly string[] RawSound = ["-f", "f32le", "-ar", $"{Mixer.Rate}", "-ac", "2"];

    readonly Process process;
    readonly Task<string> complaints;

    public Ffmpeg(string[] arguments, string program = "ffmpeg")
    {
        var start = new ProcessStartInfo(program, arguments) { CreateNoWindow = true };
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = true;
        try { process = Process.Start(start)!; }
        catch (Win32Exception error) { throw new IOException($"{program} can't be started: {error.Message}", error); }
        complaints = process.StandardError.ReadToEndAsync();
    }

    public Stream Input => process.StandardInput.BaseStream;
    public Stream Output => process.StandardOutput.BaseStream;

    /// <summary>Runs it to its end and gives all that it has written.</summary>
    public static byte[] Run(string[] arguments, string program = "ffmpeg")
    {
        using var run = new Ffmpeg(arguments, program);
        using var output = new MemoryStream();
        run.Output.CopyTo(output);
        run.Wait();
        return output.ToArray();
    }

    /// <summary>Holds the calling thread until the program has ended, and fails if it did.</summary>
    public void Wait()
    {
        string said = complaints.GetAwaiter().GetResult().Trim();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new IOException($"{process.StartInfo.FileName} ended with {process.ExitCode}: {said}");
    }

    public void Kill() => process.Kill();

    public void Dispose()
    {
        Output.Dispose();
        process.Dispose();
    }
}
