using System.Runtime.CompilerServices;

namespace Wheelhouse.Frame;

/// <summary>
/// A bus: calls everyone who registered for a key. The same number in two enumerations is two keys.
/// A handler takes the event's values as typed parameters, <c>(int id, bool on) => …</c>, or all of them as an <see cref="OnEvent"/>.
/// </summary>
public partial class BaseEventMachine
{
    /// <summary>Takes the values of an event, by position.</summary>
    public delegate void OnEvent(object?[] args);

    readonly Dictionary<(Type, int), EventNode> eventTable = [];

    /// <summary>Told of every event by its name, before the handlers: for tools that watch.</summary>
    public event Action<string, object?[]>? Sent;

    /// <summary>
    /// Registers a handler for a key. Pass a method: its object and name tell a handler from others, and the same one is held only once.
    /// </summary>
    public void Add<TKey>(TKey key, Delegate handler) where TKey : struct, Enum
    {
        var identity = Identity(key);
        if (!eventTable.TryGetValue(identity, out var node))
        {
            node = new(identity);
            eventTable.Add(identity, node);
        }
        node.Add(handler);
    }

    public void Remove<TKey>(TKey key, Delegate handler) where TKey : struct, Enum => GetNode(key)?.Remove(handler);

    /// <summary>The handlers of a key; null when nobody has ever registered for it.</summary>
    public EventNode? GetNode<TKey>(TKey key) where TKey : struct, Enum => eventTable.GetValueOrDefault(Identity(key));

    public void Add<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => Add(key, (Delegate)handler);

    public void Remove<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => Remove(key, (Delegate)handler);

    /// <summary>
    /// Calls the handlers that are registered now, in their order, before it returns.
    /// One that fails keeps the event from those after it, and the sender gets the exception.
    /// </summary>
    public void Send<TKey>(TKey key, params object?[] args) where TKey : struct, Enum
    {
        Sent?.Invoke(key.ToString(), args);
        GetNode(key)?.Send(args);
    }

    /// <summary>Gives an event to one handler alone, registered or not.</summary>
    public static void SendTo<TKey>(Delegate handler, TKey key, object?[] args) where TKey : struct, Enum =>
        EventHandlerCall.For(handler)(handler, new(typeof(TKey), Identity(key).Number, args));

    /// <summary>Removes every handler, also from the nodes that somebody still holds.</summary>
    public void Clear()
    {
        foreach (var node in eventTable.Values) node.Clear();
        eventTable.Clear();
    }

    static (Type, int Number) Identity<TKey>(TKey key) where TKey : struct, Enum => (typeof(TKey), Unsafe.BitCast<TKey, int>(key));
}
