namespace Wheelhouse.Frame;

/// <summary>A tree of named values. The first value of a node fixes its type.</summary>
public sealed class BaseData : IData<BaseData>, IDataNode
{
    readonly OrderedDictionary<string, BaseData> m_Children = [];
    string m_Key;
    object? m_Value;
    BaseData? mParent;

    /// <summary>The listeners. One that is removed leaves a gap, so that a notification under way skips no other.</summary>
    List<DataCallback?>? mListeners;
    int mNotifying;

    public BaseData(string key, object? value, params ReadOnlySpan<BaseData> children)
    {
        (m_Key, m_Value) = (Checked(key), value);
        AddChildren(children);
    }

    /// <summary>The node's name among its siblings. Renamed, it keeps its place and is found by the new name.</summary>
    public string Key
    {
        get => m_Key;
        set
        {
            if (Checked(value) == m_Key) return;
            if (mParent?.m_Children.IndexOf(m_Key) is >= 0 and int place && mParent.m_Children.GetAt(place).Value == this)
                mParent.m_Children.SetAt(place, mParent.Free(value), this);
            m_Key = value;
        }
    }

    public string Path => mParent is null ? m_Key : $"{mParent.Path}_{m_Key}";

    public object? Value
    {
        get => m_Value;
        set
        {
            if (m_Value is null)
            {
                m_Value = value;
                return;
            }
            if (value?.GetType() != m_Value.GetType()) throw new ArgumentException("The target value type is diffent form source value.");
            m_Value = value;
            Notify();
        }
    }

    public IReadOnlyList<BaseData> Children => [.. m_Children.Values];

    public T GetValue<T>() => (T)m_Value!;

    public string GetKey() => Path;

    public void StartListener(DataCallback listener)
    {
        if (mNotifying == 0) mListeners?.RemoveAll(static known => known is null);
        (mListeners ??= []).Add(listener);
    }

    public void StopListener(DataCallback listener)
    {
        if (mListeners?.IndexOf(listener) is >= 0 and int place) mListeners[place] = null;
    }

    public void StopAllListener() => mListeners = null;

    /// <summary>The node that the keys lead to, one level each.</summary>
    public BaseData? FindChild(params ReadOnlySpan<string> keys) => FindChild(0, keys);

    public BaseData? FindChild(int index, ReadOnlySpan<string> keys)
    {
        if (index >= keys.Length) throw new ArgumentException("A path needs at least one key", nameof(keys));
        var node = this;
        foreach (string key in keys[index..])
            if (!node.m_Children.TryGetValue(key, out node)) return null;
        return node;
    }

    public BaseData CreatChildData(string key, object? value) => Adopt(key, new(key, value));

    /// <returns>This node.</returns>
    public BaseData AddChildren(params ReadOnlySpan<BaseData> children)
    {
        foreach (var child in children) Adopt(child.Key, child);
        return this;
    }

    /// <summary>Adds a child under its whole <see cref="Path"/>, whose last part becomes its key.</summary>
    public void Add(string path, BaseData child) =>
        Adopt(Checked(ChildKey(path) ?? throw new ArgumentException($"{path} does not lie below {Path}")), child);

    /// <summary>Whether a child has this <see cref="Path"/>.</summary>
    public bool Exist(string path) => ChildKey(path) is { } key && m_Children.ContainsKey(key);

    /// <summary>Removes the child of this <see cref="Path"/>.</summary>
    public void Remove(string path)
    {
        if (ChildKey(path) is { } key) DeleteChildData(key);
    }

    public void DeleteChildData(string key) => m_Children.Remove(key);

    public void ClearChildren() => m_Children.Clear();

    static string Checked(string key) => key.Contains('_') ? throw new ArgumentException("Key值不能包含符号'_'") : key;

    string Free(string key) => m_Children.ContainsKey(key) ? throw new ArgumentException($"该key值已经存在:{Path}_{key}") : key;

    string? ChildKey(string path) => path.StartsWith($"{Path}_", StringComparison.Ordinal) ? path[(Path.Length + 1)..] : null;

    BaseData Adopt(string key, BaseData child)
    {
        m_Children.Add(Free(key), child);
        child.m_Key = key;
        child.mParent = this;
        return child;
    }

    /// <summary>Calls the listeners, also those that are added meanwhile.</summary>
    void Notify()
    {
        mNotifying++;
        try
        {
            for (int i = 0; i < mListeners?.Count; i++)
            {
                if (mListeners[i]?.OwnerIsGone() == true) mListeners[i] = null;
                mListeners[i]?.Invoke(m_Value);
            }
        }
        finally
        {
            mNotifying--;
        }
    }
}
