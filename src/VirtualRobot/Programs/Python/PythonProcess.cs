using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;
using System.Text;
using Engine;
using Newtonsoft.Json;

namespace Wheelhouse.Virtual;

/// <summary>
/// The child process of one run. It is sent nothing before it has said that it is locked in. One thread starts it, talks to it and
/// lives as long, because the child has asked to be killed when the thread that started it ends.
/// </summary>
sealed class PythonProcess : IDisposable
{
    const int LongestLine = 1 << 20, LongestComplaint = 4096;

    readonly Scene application;
    readonly PythonSetup setup;
    readonly Action<ProgramTurn> answered;
    readonly BlockingCollection<string> requests = [];
    readonly CancellationTokenSource killed = new();
    readonly MemoryStream line = new();
    Process? process;
    bool timedOut;

    /// <param name="answered">Gets each answer on the main thread; a failure comes as a turn that ends with an error.</param>
    public PythonProcess(Scene application, PythonSetup setup, Action<ProgramTurn> answered)
    {
        (this.application, this.setup, this.answered) = (application, setup, answered);
        new Thread(Serve) { IsBackground = true, Name = "Python" }.Start();
    }

    public int? Id => process?.Id;

    /// <summary>Gives the program a turn. It counts as work, so a stepped clock waits for the answer.</summary>
    public void Send(string request)
    {
        application.CountWork(1);
        requests.Add(request);
    }

    /// <summary>Kills the child. An answer that is on its way is dropped.</summary>
    public void Dispose()
    {
        killed.Cancel();
        requests.CompleteAdding();
    }

    void Serve()
    {
        foreach (string request in requests.GetConsumingEnumerable())
        {
            var turn = killed.IsCancellationRequested ? null : Exchange(request);
            application.Post(() => { if (!killed.IsCancellationRequested) answered(turn!); });
            application.CountWork(-1);
        }
        Kill();
        process?.WaitForExit();
        try { process?.Dispose(); }
        catch (IOException) { }   // closing its input tries once more to write what the child never read
    }

    ProgramTurn Exchange(string request)
    {
        try
        {
            if (process is null && WhyNotStarted() is { } why) return Unavailable(why);
            using var limit = Limit(setup.TurnLimit);
            process!.StandardInput.BaseStream.Write(Encoding.UTF8.GetBytes(request + "\n"));
            process.StandardInput.BaseStream.Flush();
            string turn = ReadLine();
            setup.Heard?.Invoke(turn);
            return ProgramTurn.TryRead(turn) ?? Disturbed;
        }
        catch (Exception error) when (error is Win32Exception or PlatformNotSupportedException) { return Unavailable(error.Message); }
        catch (Exception error) when (error is JsonException or InvalidDataException) { return Disturbed; }
        catch (IOException)
        {
            return ProgramTurn.Failed(timedOut
                ? $"TimeoutError: one statement took more than {(int)setup.TurnLimit.TotalSeconds} seconds"
                : $"RuntimeError: Python has crashed. {Complaint()}".TrimEnd());
        }
    }

    static ProgramTurn Disturbed => ProgramTurn.Failed("RuntimeError: the program disturbed the connection to the robot");

    static ProgramTurn Unavailable(string why) =>
        ProgramTurn.Failed($"SandboxError: programs can't be run safely on this computer: {why}");

    /// <summary>Starts the child and waits until it is locked in; null when it is.</summary>
    string? WhyNotStarted()
    {
        Start();
        using var limit = Limit(setup.StartLimit);
        try { return ProgramTurn.WhyNotLocked(ReadLine()); }
        catch (IOException) when (timedOut) { return $"Python did not start within {(int)setup.StartLimit.TotalSeconds} seconds"; }
    }

    /// <summary>Kills the child after a time, unless the result is disposed first.</summary>
    CancellationTokenSource Limit(TimeSpan time)
    {
        var limit = new CancellationTokenSource(time);
        limit.Token.Register(() =>
        {
            timedOut = true;
            Kill();
        });
        return limit;
    }

    void Start()
    {
        if (!OperatingSystem.IsLinux()) throw new PlatformNotSupportedException("that needs Linux");
        var start = new ProcessStartInfo(setup.Interpreter, ["-s", "-S", "-B", "-X", "utf8", setup.Runner])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            WorkingDirectory = "/",
        };
        start.Environment.Clear();
        start.Environment["PYTHONHASHSEED"] = "0";
        process = Process.Start(start)!;
        killed.Token.Register(Kill);
    }

    void Kill() => process?.Kill();

    /// <summary>Turns alternate, so bytes after a line's end are as wrong as a line without an end.</summary>
    string ReadLine()
    {
        Span<byte> block = stackalloc byte[16384];
        line.SetLength(0);
        while (true)
        {
            int count = process!.StandardOutput.BaseStream.Read(block), end = block[..count].IndexOf((byte)'\n');
            if (count == 0) throw new EndOfStreamException();
            if (line.Length + count > LongestLine || end >= 0 && end != count - 1) throw new InvalidDataException();
            line.Write(block[..count]);
            if (end >= 0) return Encoding.UTF8.GetString(line.GetBuffer(), 0, (int)line.Length);
        }
    }

    /// <summary>The last line of what the dead child began to write to its error output.</summary>
    string Complaint()
    {
        Kill();
        byte[] text = new byte[LongestComplaint];
        int count = process!.StandardError.BaseStream.ReadAtLeast(text, text.Length, throwOnEndOfStream: false);
        return Encoding.UTF8.GetString(text, 0, count).TrimEnd().Split('\n')[^1];
    }
}
