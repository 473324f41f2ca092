namespace Engine;

/// <summary>Writing files so that a crash leaves either the old content or the new one, never half of it.</summary>
public static class Files
{
    public static void Replace(string path, ReadOnlySpan<byte> content)
    {
        string beside = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
    }

    public static void Replace(string path, string text) => Replace(path, System.Text.Encoding.UTF8.GetBytes(text));
}
