namespace Wheelhouse.Frame;

/// <summary>Values that several systems and screens share while the program runs, each top-level node owned by one of them.</summary>
public sealed class DataPool
{
    readonly BaseData rootData = new("DataRoot", "DataRoot");

    static BaseData Root => Application.Current.Part<DataPool>().rootData;

    public static string Key => Root.Key;

    public static IReadOnlyList<BaseData> Children => Root.Children;

    public static BaseData? FindChild(params ReadOnlySpan<string> keys) => Root.FindChild(keys);

    /// <summary>
    /// Creates a child with a value. One that exists gets the value if that is allowed; otherwise it stays and the answer is null.
    /// </summary>
    public static BaseData? CreateChildData(string key, object? value, bool allowExist = false)
    {
        if (Root.FindChild(key) is not { } existing) return Root.CreatChildData(key, value);
        Debuger.Log($"Data with key: [ {key} ] have existed!");
        if (!allowExist) return null;
        existing.Value = value;
        return existing;
    }

    public static void DeleteChild(string key) => Root.DeleteChildData(key);

    public static void DeleteChild(BaseData node) => DeleteChild(node.Key);
}
