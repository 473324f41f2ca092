namespace Wheelhouse.Bridge;

/// <summary>Finds what the protocol says of a key, and the key behind a number on the wire.</summary>
public static class ZylKeyHelper
{
    static readonly uint[] values = Array.ConvertAll(ZylKeyTable.Rows, row => row.Value);
    static readonly KeyPropertyAttribute?[] properties = LoadKeyAttributes();

    static KeyPropertyAttribute?[] LoadKeyAttributes()
    {
        var properties = new KeyPropertyAttribute?[(int)ZylKeys.ZylKeysCount];
        foreach (var row in ZylKeyTable.Rows) properties[(int)row.Key] = row;
        return properties;
    }

    public static KeyPropertyAttribute? GetKeyProperty(ZylKeys key) => (uint)key < properties.Length ? properties[(int)key] : null;

    public static bool HasAccessType(ZylKeys key, KeyAccessType access) =>
        GetKeyProperty(key) is { } property && (property.AccessType & access) != 0;

    /// <summary>Whether the key's values must never reach a log.</summary>
    public static bool IsSecret(this ZylKeys key) => key == ZylKeys.ZylWiFiLinkPassword;

    public static uint GetKeyValueByKey(ZylKeys key) => GetKeyProperty(key)?.Value ?? 0;

    public static ZylKeys GetKeyByKeyValue(uint value) => GetCachedKeyProperty(value).Key;

    /// <summary>The key behind a number on the wire, and its row of the table.</summary>
    public static (ZylKeys Key, KeyPropertyAttribute? Property) GetCachedKeyProperty(uint value) =>
        Array.BinarySearch(values, value) is >= 0 and int index && ZylKeyTable.Rows[index] is var row
            ? (row.Key, row) : (ZylKeys.ZylKeyNone, null);
}
