using System.Diagnostics;
using System.Globalization;

namespace Engine;

/// <summary>Writing files so that a crash leaves either the old content or the new one, never half of it.</summary>
public static class Files
{
    const string Unfinished = ".new";

    /// <summary>Each process writes beside the file under a name of its own, so that two of them never mix what they write.</summary>
    /// <param name="secret">Only this user may read the file, where the system knows such a thing.</param>
    /// <param name="flush">False saves the wait for the disk, for what can be fetched again after a power cut.</param>
    public static void Replace(string path, ReadOnlySpan<byte> content, bool secret = false, bool flush = true)
    {
        string beside = $"{path}.{Environment.ProcessId}{Unfinished}";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            using (var file = new FileStream(beside, Writing(FileMode.Create, secret)))
            {
                file.Write(content);
                file.Flush(flushToDisk: flush);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    public static void Replace(string path, string text, bool secret = false) =>
        Replace(path, System.Text.Encoding.UTF8.GetBytes(text), secret);

    /// <param name="secret">Only this user may read the file if it is created, where the system knows such a thing.</param>
    public static FileStreamOptions Writing(FileMode mode, bool secret)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }

    /// <summary>Deletes what processes that were killed while they replaced a file have left in a folder and all below it.</summary>
    /// <returns>How many files that were.</returns>
    public static int DeleteUnfinished(string folder)
    {
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        int deleted = 0;
        foreach (string file in Directory.EnumerateFiles(folder, "*" + Unfinished, everywhere))
        {
            string writer = Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.');
            if (!int.TryParse(writer, NumberStyles.None, CultureInfo.InvariantCulture, out int process) || IsRunning(process)) continue;
            File.Delete(file);
            deleted++;
        }
        return deleted;
    }

    static bool IsRunning(int process)
    {
        try
        {
            using var running = Process.GetProcessById(process);
            return true;
        }
        catch (ArgumentException) { return false; }
    }
}
