namespace Wheelhouse.Frame;

/// <summary>
/// An enciphered file in the application's folder that keeps a tree of values from one run to the next.
/// A damaged file is deleted. One that can't be read at the moment is never replaced before it has been read.
/// </summary>
/// <param name="name">The file's name.</param>
/// <param name="kind">What the log calls its values.</param>
sealed class StoreFile(string name, BaseData data, string kind)
{
    readonly string mFilePath = Path.Combine(Application.Current.Folder, name);

    /// <summary>The values at the moment when loading failed; what differs from them later is newer than the file.</summary>
    Dictionary<BaseData, object?>? mValuesAtFailure;

    /// <summary>Whether the last attempt to read the file failed.</summary>
    public bool IsUnread => mValuesAtFailure is not null;

    /// <summary>Takes over the file's values where the tree has the same keys.</summary>
    public void Load()
    {
        mValuesAtFailure = null;
        if (TryRead() is { } error)
        {
            mValuesAtFailure = Nodes(data).ToDictionary(node => node, node => node.Value);
            LogKept(error);
        }
        Debuger.Log($"Load {kind} data with path [{mFilePath}]");
    }

    /// <summary>Catches up on a load that failed, keeping the values that were changed since.</summary>
    public void RetryLoad()
    {
        if (IsUnread) TryRead();
    }

    public void Save()
    {
        if (IsUnread && TryRead() is { } error)
        {
            LogKept(error);
            return;
        }
        XmlTool.EncryptSaveData(data, mFilePath);
        Debuger.Log($"Save {kind} data to path [{mFilePath}]");
    }

    /// <summary>Gives the tree these values; the next save writes them, whatever the file held.</summary>
    public void Reset(BaseData defaults)
    {
        mValuesAtFailure = null;
        Copy(defaults, data);
    }

    /// <summary>
    /// Copies values to the same keys. One that doesn't fit, or whose listener fails, stops no other.
    /// A group keeps its own: among the rules that is an id, which must stay unique.
    /// </summary>
    public static void Copy(BaseData from, BaseData to, Predicate<BaseData>? keep = null)
    {
        foreach (var target in to.Children)
        {
            if (from.FindChild(target.Key) is not { } source) continue;
            try
            {
                if (target.Children.Count == 0 && keep?.Invoke(target) != true) target.Value = source.Value;
            }
            catch (Exception exception)
            {
                Debuger.LogError($"{target.Path}: {exception.Message}");
            }
            Copy(source, target, keep);
        }
    }

    /// <summary>Returns why the file can't be read; null when it was read, or there is none.</summary>
    Exception? TryRead()
    {
        BaseData? stored;
        try { stored = File.Exists(mFilePath) ? Read() : null; }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { return exception; }
        var before = mValuesAtFailure;
        mValuesAtFailure = null;   // before the listeners run: they may use the store
        if (stored is not null) Copy(stored, data, keep: node => before is not null && !Equals(before.GetValueOrDefault(node), node.Value));
        return null;
    }

    BaseData? Read()
    {
        try { return XmlTool.DecryptLoadData(new(data.Key, null), mFilePath); }
        catch (InvalidDataException)
        {
            File.Delete(mFilePath);
            Debuger.LogError($"{name}文件未加密，已将该文件删除");
            return null;
        }
    }

    void LogKept(Exception error) => Debuger.LogError($"{mFilePath} keeps what it holds: {error.Message}");

    static IEnumerable<BaseData> Nodes(BaseData root) => root.Children.SelectMany(Nodes).Prepend(root);
}
