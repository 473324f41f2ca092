namespace Wheelhouse.Frame;

/// <summary>
/// An enciphered file in the application's folder that keeps a tree of values from one run to the next.
/// A file that can't be deciphered is set aside: perhaps only the key is another one. One that can't be read at the moment is never
/// replaced before it has been read. Two windows may share the file: each writes only what it has changed.
/// </summary>
/// <param name="name">The file's name.</param>
/// <param name="kind">What the log calls its values.</param>
sealed class StoreFile(string name, BaseData data, string kind)
{
    readonly string mFilePath = Path.Combine(Application.Current.Folder, name);

    /// <summary>
    /// The values when the file was last read or written. What differs from them is newer than the file; without them all is.
    /// </summary>
    Dictionary<BaseData, object?>? mKnown;

    /// <summary>Whether the last attempt to read the file failed.</summary>
    public bool IsUnread { get; private set; }

    /// <summary>Takes over the file's values where the tree has the same keys.</summary>
    public void Load()
    {
        Remember();   // nothing here is newer than the file
        if (TryRefresh() is { } error)
        {
            IsUnread = true;
            LogKept(error);
        }
        Debuger.Log($"Load {kind} data with path [{mFilePath}]");
    }

    /// <summary>Catches up on a load that failed, keeping the values that were changed since.</summary>
    public void RetryLoad()
    {
        if (IsUnread) TryRefresh();
    }

    /// <summary>Takes over what another window has written, except where this one has changed something. Returns why it can't.</summary>
    public Exception? TryRefresh()
    {
        if (mKnown is null) return null;   // all values here are newer
        BaseData? stored;
        try { stored = Read(); }
        catch (Exception exception) when (IsFault(exception)) { return exception; }
        var changed = mKnown.Where(static entry => !Equals(entry.Key.Value, entry.Value)).ToDictionary();
        IsUnread = false;   // before the listeners run: they may use the store
        if (stored is not null) Copy(stored, data, keep: changed.ContainsKey);
        Remember();
        foreach (var (node, known) in changed) mKnown[node] = known;
        return null;
    }

    /// <summary>
    /// Writes the file. Where the disk takes nothing, the values hold until the program ends, and a later save tries again.
    /// </summary>
    /// <returns>Whether the file is up to date now.</returns>
    public bool Save()
    {
        if (IsUnread && TryRefresh() is { } error)
        {
            LogKept(error);
            return false;
        }
        try
        {
            using var turn = DataFolder.LockFiles();
            XmlTool.EncryptSaveData(Merge(data, mKnown is null ? null : Read()), mFilePath);
        }
        catch (Exception exception) when (IsFault(exception))
        {
            Debuger.LogError($"{name} can't be saved: {exception.Message}");
            return false;
        }
        Remember();
        Debuger.Log($"Save {kind} data to path [{mFilePath}]");
        return true;
    }

    /// <summary>Gives the tree these values; the next save writes them, whatever the file held.</summary>
    public void Reset(BaseData defaults)
    {
        IsUnread = false;
        mKnown = null;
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

    static bool IsFault(Exception exception) => exception is IOException or UnauthorizedAccessException;

    /// <summary>A copy of a node with all below it, in which what is unchanged here has the file's value.</summary>
    BaseData Merge(BaseData node, BaseData? stored)
    {
        bool isOlder = node.Children.Count == 0 && stored?.Value?.GetType() == node.Value?.GetType()
            && mKnown!.TryGetValue(node, out object? known) && Equals(known, node.Value);
        return new(node.Key, isOlder ? stored!.Value : node.Value,
            [.. node.Children.Select(child => Merge(child, stored?.FindChild(child.Key)))]);
    }

    void Remember() => mKnown = Nodes(data).ToDictionary(static node => node, static node => node.Value);

    /// <summary>Reads the file; null where there is none, or none that can be deciphered.</summary>
    BaseData? Read()
    {
        if (!File.Exists(mFilePath)) return null;
        try { return XmlTool.DecryptLoadData(new(data.Key, null), mFilePath); }
        catch (InvalidDataException)
        {
            SetAside();
            Debuger.LogError($"{name}文件未加密，已将该文件删除");
            return null;
        }
    }

    /// <summary>
    /// Sets aside a file that can't be deciphered. The first one stays for whoever brings back the old key; those that follow were
    /// written since, with the wrong one.
    /// </summary>
    void SetAside()
    {
        string aside = $"{mFilePath}.damaged";
        if (File.Exists(aside)) File.Delete(mFilePath);
        else File.Move(mFilePath, aside);
    }

    void LogKept(Exception error) => Debuger.LogError($"{mFilePath} keeps what it holds: {error.Message}");

    static IEnumerable<BaseData> Nodes(BaseData root) => root.Children.SelectMany(Nodes).Prepend(root);
}
