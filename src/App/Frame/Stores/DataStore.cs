namespace Wheelhouse.Frame;

/// <summary>Values found by a path of keys in one tree of fixed shape, so that a wrong path is a mistake in the code.</summary>
public abstract class DataStore<TStore>(BaseData root) where TStore : DataStore<TStore>, new()
{
    protected static BaseData Root => Application.Current.Part<TStore>().Tree;

    protected BaseData Tree => root;

    public static T GetValue<T>(params ReadOnlySpan<string> key) => Node(key).GetValue<T>();

    /// <summary>Sets the value and calls its listeners; saving is another step.</summary>
    public static void SetValue(object value, params ReadOnlySpan<string> key) => Node(key).Value = value;

    public static IDataNode? GetSettingData(params ReadOnlySpan<string> key) => Root.FindChild(key);

    static BaseData Node(ReadOnlySpan<string> key) =>
        Root.FindChild(key) ?? throw new KeyNotFoundException($"{Root.Key} has no {string.Join('/', key)}");
}
