namespace Wheelhouse.Frame;

/// <summary>Finds out whether anything can be saved, since every single store only logs its failure.</summary>
public static class DataFolder
{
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

    public static string TestFile => Path.Combine(Application.Current.Folder, $"write-test.{Environment.ProcessId}");
}
