namespace Wheelhouse.Frame;

/// <summary>A node of a tree of named values.</summary>
public interface IData<T> where T : IData<T>
{
    /// <summary>The name of a node among its siblings. It holds no "_".</summary>
    string Key { get; set; }

    /// <summary>The keys from the root to here, joined by "_".</summary>
    string Path { get; }

    object? Value { get; set; }

    /// <summary>The children of this moment, in the order in which they were added.</summary>
    IReadOnlyList<T> Children { get; }

    /// <summary>The node that the keys from an index on lead to, one level each.</summary>
    T? FindChild(int index, ReadOnlySpan<string> keys);

    T CreatChildData(string key, object? value);

    void ClearChildren();
}
