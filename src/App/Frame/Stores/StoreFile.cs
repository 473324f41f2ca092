namespace Wheelhouse.Frame;

/// <summary>An enciphered file in the application's folder that keeps a tree of values from one run to the next.</summary>
/// <param name="name">The file's name.</param>
/// <param name="kind">What the log calls its values.</param>
sealed class StoreFile(string name, string kind = "setting")
{
    string FullName => Path.Combine(Application.Current.Folder, name);

    public void Save(BaseData data)
    {
        XmlTool.EncryptSaveData(data, FullName);
        Debuger.Log($"Save {kind} data to path [{FullName}]");
    }

    /// <summary>
    /// Takes over the file's values where the tree has the same keys.
    /// A damaged file is deleted, one that can't be read at the moment stays.
    /// </summary>
    public void Load(BaseData data)
    {
        try
        {
            if (File.Exists(FullName) && Read() is { } stored) Copy(stored, data);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{FullName} keeps what it holds: {exception.Message}");
        }
        Debuger.Log($"Load {kind} data with path [{FullName}]");
    }

    /// <summary>Copies values to the same keys. One that doesn't fit, or whose listener fails, stops no other.</summary>
    public static void Copy(BaseData from, BaseData to)
    {
        foreach (var target in to.Children)
        {
            if (from.FindChild(target.Key) is not { } source) continue;
            try
            {
                target.Value = source.Value;
            }
            catch (Exception exception)
            {
                Debuger.LogError($"{target.Path}: {exception.Message}");
            }
            Copy(source, target);
        }
    }

    BaseData? Read()
    {
        try { return XmlTool.DecryptLoadData(FullName); }
        catch (InvalidDataException)
        {
            File.Delete(FullName);
            Debuger.LogError($"{name}文件未加密，已将该文件删除");
            return null;
        }
    }
}
