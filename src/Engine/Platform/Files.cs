namespace Engine;

/// <summary>Writing files so that a crash leaves either the old content or the new one, never half of it.</summary>
public static class Files
{
    /// <summary>Each process writes beside the file under a name of its own, so that two of them never mix what they write.</summary>
    /// <param name="secret">Only this user may read the file, where the system knows such a thing.</param>
    /// <param name="flush">False saves the wait for the disk, for what can be fetched again after a power cut.</param>
    public static void Replace(string path, ReadOnlySpan<byte> content, bool secret = false, bool flush = true)
    {
        string beside = $"{path}.{Environment.ProcessId}.new";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var file = new FileStream(beside, options))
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
}
