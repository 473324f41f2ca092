namespace Wheelhouse.Frame;

/// <summary>Values found by a path of keys in one tree of fixed shape, so that a wrong path is a mistake in the code.</summary>
public abstract class DataStore<TStore>(BaseData mRootData) where TStore : DataStore<TStore>, new()
{
    readonly List<StoreFile> files = [];
    double nextRetry;

    protected static TStore It => Application.Current.Part<TStore>();

    protected static BaseData Root => It.UpToDate();

    public static T GetValue<T>(params ReadOnlySpan<string> key) => Node(key).GetValue<T>();

    /// <summary>Sets the value and calls its listeners; saving is another step.</summary>
    public static void SetValue(object value, params ReadOnlySpan<string> key) => Node(key).Value = value;

    public static IDataNode? GetSettingData(params ReadOnlySpan<string> key) => Root.FindChild(key);

    /// <summary>Copies values to the same keys, calling their listeners. Keys that only one of the trees has are left alone.</summary>
    public static void CopySettingData(BaseData target, BaseData source) => StoreFile.Copy(source, target);

    /// <summary>Gives the subtree of that key a file; without a key, the whole tree.</summary>
    private protected StoreFile AddFile(string name, string? key = null, string kind = "setting")
    {
        files.Add(new(name, key is null ? mRootData : mRootData.FindChild(key)!, kind));
        return files[^1];
    }

    /// <summary>Saves what the user has set.</summary>
    private protected static void Save(StoreFile file)
    {
        if (!file.Save()) UnsavedNotice.Tell();
    }

    /// <summary>Tries again to read what could not be read, at most once a second: values are asked for in every frame.</summary>
    BaseData UpToDate()
    {
        if (!files.Exists(static file => file.IsUnread) || Application.Current.Scene.Time < nextRetry) return mRootData;
        nextRetry = Application.Current.Scene.Time + 1;
        foreach (var file in files) file.RetryLoad();
        return mRootData;
    }

    private protected static BaseData Node(params ReadOnlySpan<string> key) =>
        Root.FindChild(key) ?? throw new KeyNotFoundException($"{Root.Key} has no {string.Join('/', key)}");
}
