using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Copies data from the program's folder into the user's, as the lists beside it say. A file that can't be copied keeps no other away.
/// </summary>
public sealed class PackagedData(string package, string folder)
{
    const string dspCopyKey = "dspCopyKey";

    /// <summary>
    /// Copies what the user hasn't got. Example programs come only with a new folder for them and with the first start:
    /// after that they are the user's own, to change and to delete.
    /// </summary>
    public void AddMissing()
    {
        AddMissing("CopyIfNotExist.txt");
        string programs = Path.Combine(folder, "dsp_projects");
        if (Directory.Exists(programs) && ZylPlayerPrefs.GetInt(dspCopyKey) != 0) return;
        Directory.CreateDirectory(programs);
        AddMissing("OnlyCopyOnce.txt");
        ZylPlayerPrefs.SetInt(dspCopyKey, 1);
    }

    /// <summary>Replaces what has changed by a list with a name and a digest in each line, and the user's copy of that list.</summary>
    public void Refresh(string list)
    {
        Debuger.Log($"更新文件列表目录{Path.Combine(package, list)}");
        Copy(list, unless: file => FilesHelper.md5file(file) == FilesHelper.md5file(Path.Combine(package, list)));
        foreach (string line in File.ReadLines(Path.Combine(package, list)))
            if (line.Split('|') is [var name, var digest, ..]) Copy(name, unless: file => FilesHelper.md5file(file) == digest);
    }

    /// <summary>Copies what the user hasn't got by a list of names, each followed by a comma.</summary>
    public void AddMissing(string list)
    {
        string names = File.ReadAllText(Path.Combine(package, list));
        foreach (string name in names.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            AddIfMissing(name);
    }

    public void AddIfMissing(string name)
    {
        if (File.Exists(Path.Combine(folder, name))) Debuger.Log($"{name}:Exist");
        else Copy(name, unless: _ => true);
    }

    /// <param name="name">The file's path in both folders.</param>
    /// <param name="unless">Whether the file that the user has may stay.</param>
    void Copy(string name, Predicate<string> unless)
    {
        string file = Path.Combine(folder, name);
        try
        {
            if (File.Exists(file) && unless(file)) return;
            Files.Replace(file, File.ReadAllBytes(Path.Combine(package, name)));
            Debuger.Log($"{name}:Copy");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{name} can't be copied to {folder}: {exception.Message}");
        }
    }
}
