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
        string path = Path.Combine(Directory.CreateDirectory(Application.Current.Folder).FullName, $"{job}.lock");
        try { return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None); }
        catch (IOException) when (File.Exists(path)) { return null; }
    }

    /// <summary>
    /// Keeps other windows from writing while this one reads a file, changes it and writes it back; first it waits for them.
    /// One that hangs holds nobody up for long.
    /// </summary>
    public static IDisposable? LockFiles()
    {
        IDisposable? held = null;
        try { SpinWait.SpinUntil(() => (held = TryLock("files")) is not null, MostWait); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }   // the writing that follows tells why
        return held;
    }

    public static string TestFile => Path.Combine(Application.Current.Folder, $"write-test.{Environment.ProcessId}");
}
