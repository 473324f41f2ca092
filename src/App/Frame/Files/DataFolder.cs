namespace Wheelhouse.Frame;

/// <summary>The folder as a whole: whether anything can be saved, and whose turn it is where several windows share it.</summary>
public static class DataFolder
{
    /// <summary>In milliseconds.</summary>
    const int MostWait = 3000;

    /// <summary>Whether anything can be saved. It is tried with a file, as permissions don't tell of a read-only or full disk.</summary>
    public static bool CanBeWritten()
    {
        try
        {
            Directory.CreateDirectory(Application.Current.Folder);
            using var file = File.Create(TestFile, bufferSize: 0, FileOptions.DeleteOnClose);
            file.WriteByte(0);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Keeps other windows from a job until it is disposed of, or the process ends. Null while another one is at it.</summary>
    public static IDisposable? TryLock(string job)
    {
        const int isLocked = 11, isLockedOnWindows = unchecked((int)0x80070020);
        Directory.CreateDirectory(Application.Current.Folder);
        // A network disk locks only what is open for writing
        try { return new FileStream(LockFile(job), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException error) when (error.HResult is isLocked or isLockedOnWindows) { return null; }
    }

    /// <summary>
    /// Keeps other windows from writing while this one reads a file, changes it and writes it back; first it waits for them.
    /// </summary>
    public static IDisposable? LockFiles()
    {
        const string job = "files";
        IDisposable? held = null;
        try
        {
            // One that hangs holds everybody up once: it keeps its lock on a file that has gone
            if (!SpinWait.SpinUntil(() => (held = TryLock(job)) is not null, MostWait)) File.Delete(LockFile(job));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }   // the writing that follows tells why
        return held;
    }

    static string LockFile(string job) => Path.Combine(Application.Current.Folder, $"{job}.lock");

    public static string TestFile => Path.Combine(Application.Current.Folder, $"write-test.{Environment.ProcessId}");
}
