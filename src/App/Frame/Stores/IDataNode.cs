namespace Wheelhouse.Frame;

/// <summary>Takes a node's new value.</summary>
public delegate void DataCallback(object? value);

/// <summary>A value to read and to follow.</summary>
public interface IDataNode
{
    /// <summary>The value as the type it was stored with.</summary>
    T GetValue<T>();

    /// <summary>The keys from the root to here, joined by "_".</summary>
    string GetKey();

    /// <summary>Has the listener called whenever the value is set, also to what it was before.</summary>
    void StartListener(DataCallback listener);

    void StopListener(DataCallback listener);

    void StopAllListener();
}
