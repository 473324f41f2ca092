using System.Text;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>A folder of enciphered program files in the user's data.</summary>
public abstract class ProgramFolder(string name, string encryptKey, string encryptVector)
{
    const string Extension = ".dsp", Refused = "/\\:*?\"<>|";

    /// <summary>Bytes of the longest file that is read. It holds fifty thousand lines; a real program has some hundred.</summary>
    const int LongestFile = 4 << 20;

    /// <summary>Bytes of a name that go into a file's name. With a guid beside it, that is well below any file system's limit.</summary>
    const int LongestName = 96;

    readonly string mEncryptKey = encryptKey, mEncryptVector = encryptVector;

    protected string mFolderPath { get; } = Common.DataPath + name + "/";

    /// <summary>The program in a file's text; an invalid one when it holds none or is far too long.</summary>
    public ZylScratchProject Decipher(string? content) =>
        content?.Length > LongestFile ? new("") : new(content, mEncryptKey, mEncryptVector);

    protected void Write(ZylScratchProject project, string path) => project.SaveWithAesEncrypt(path, mEncryptKey, mEncryptVector);

    protected string PathOf(string safeName) => mFolderPath + safeName + Extension;

    /// <summary>
    /// The programs with their files, the one that was written last first. What is no program is logged and left alone.
    /// All cores decipher, since somebody waits for it, and after some years there are thousands.
    /// </summary>
    protected IEnumerable<(ZylScratchProject Project, string Path)> ReadAll()
    {
        Debuger.Log($"DSP:dsp project path:{mFolderPath}");
        if (!Directory.Exists(mFolderPath)) yield break;
        string[] paths = [.. Directory.GetFiles(mFolderPath, "*" + Extension).Order().OrderByDescending(File.GetLastWriteTimeUtc)];
        var read = paths.AsParallel().AsOrdered().Select(path => (path, ReadText(path) is { } content ? Decipher(content) : null));
        foreach (var (path, project) in read)
        {
            if (project is null) continue;
            if (project.IsValid) yield return (project, path);
            else Debuger.LogError($"lab:invalid dsp file : {path}");
        }
    }

    /// <summary>Reads a file. One that is gone, can't be read or is far too long gives null and a line in the log.</summary>
    internal static string? ReadText(string path)
    {
        try
        {
            if (new FileInfo(path).Length <= LongestFile) return File.ReadAllText(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException) { }
        Debuger.LogError($"ZylScratchProject : path:{path}");
        return null;
    }

    /// <summary>A text cut short, with "_" for all that could lead out of the folder or that a file system refuses.</summary>
    protected static string SafeName(string text)
    {
        var safe = new StringBuilder();
        int bytes = 0;
        foreach (var rune in text.Replace("..", "__").EnumerateRunes())
        {
            bytes += rune.Utf8SequenceLength;
            if (bytes > LongestName) break;
            bool hidesFile = safe.Length == 0 && rune.Value == '.';
            safe.Append(hidesFile || Rune.IsControl(rune) || rune.IsAscii && Refused.Contains((char)rune.Value) ? "_" : rune.ToString());
        }
        return safe.ToString();
    }

    /// <summary>What stands for a name in a file's name and tells files apart: the name itself when it is safe, else its digest.</summary>
    protected static string UniqueName(string text) => text != "" && SafeName(text) == text ? text : FilesHelper.md5(text);
}
