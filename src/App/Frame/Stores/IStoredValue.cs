namespace Wheelhouse.Frame;

/// <summary>A value of a store with its type: a setting of the user or a rule of the game.</summary>
public interface IStoredValue<out T>
{
    /// <summary>The node that stores the value, for whoever follows it by itself.</summary>
    IDataNode Node { get; }

    /// <summary>The value that a listener of <see cref="Node"/> is given.</summary>
    T From(object? stored);
}
