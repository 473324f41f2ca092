namespace Wheelhouse.Frame;

/// <summary>A tree of named values. The first value of a node fixes its type.</summary>
public sealed class BaseData : IDataNode
{
    readonly OrderedDictionary<string, BaseData> children = [];
    BaseData? parent;
    DataCallback? listeners;

    public BaseData(string key, object? value, params ReadOnlySpan<BaseData> children)
    {
        if (key.Contains('_')) throw new ArgumentException("Key值不能包含符号'_'");
        (Key, Value) = (key, value);
        foreach (var child in children) Add(child);
    }

    public string Key { get; }

    /// <summary>The keys from the root to here, joined by "_".</summary>
    public string Path => parent is null ? Key : $"{parent.Path}_{Key}";

    public object? Value
    {
        get;
        set
        {
            if (field is null)
            {
                field = value;
                return;
            }
            if (value?.GetType() != field.GetType()) throw new ArgumentException("The target value type is diffent form source value.");
            field = value;
            Notify();
        }
    }

    /// <summary>The children of this moment, in the order in which they were added.</summary>
    public IReadOnlyList<BaseData> Children => [.. children.Values];

    public T GetValue<T>() => (T)Value!;

    public void StartListener(DataCallback listener) => listeners += listener;

    public void StopListener(DataCallback listener) => listeners -= listener;

    /// <summary>The node that the keys lead to, one level each.</summary>
    public BaseData? FindChild(params ReadOnlySpan<string> keys)
    {
        var node = this;
        foreach (string key in keys)
            if (!node.children.TryGetValue(key, out node)) return null;
        return node;
    }

    public BaseData CreatChildData(string key, object? value)
    {
        var child = new BaseData(key, value);
        Add(child);
        return child;
    }

    public void DeleteChildData(string key) => children.Remove(key);

    void Add(BaseData child)
    {
        if (!children.TryAdd(child.Key, child)) throw new ArgumentException($"该key值已经存在:{Path}_{child.Key}");
        child.parent = this;
    }

    void Notify()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.OwnerIsGone()) listeners -= listener;
            else listener(Value);
        }
    }
}
