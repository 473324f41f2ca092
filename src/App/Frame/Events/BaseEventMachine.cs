using System.Runtime.CompilerServices;

namespace Wheelhouse.Frame;

/// <summary>A bus: calls everyone who registered for a key. The same number in two enumerations is two keys.</summary>
public class BaseEventMachine
{
    /// <summary>Takes the values of an event, by position.</summary>
    public delegate void OnEvent(object?[] args);

    readonly Dictionary<(Type, int), OnEvent?> handlers = [];

    /// <summary>Told of every event by its name, before the handlers: for tools that watch.</summary>
    public event Action<string, object?[]>? Sent;

    /// <summary>Pass a method: its object and name tell a handler from others, and the same one is held only once.</summary>
    public void Add<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum
    {
        var registered = handlers.GetValueOrDefault(Identity(key));
        foreach (var known in Delegate.EnumerateInvocationList(registered))
        {
            if (known == handler) return;
            // An event that is seldom sent must not keep every page that ever waited for it
            if (known.OwnerIsGone()) registered -= known;
        }
        handlers[Identity(key)] = registered + handler;
    }

    public void Remove<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum
    {
        if (handlers.TryGetValue(Identity(key), out var registered)) handlers[Identity(key)] = registered - handler;
    }

    /// <summary>
    /// Calls the handlers that are registered now, in their order, before it returns.
    /// One that fails keeps the event from those after it, and the sender gets the exception.
    /// </summary>
    public void Send<TKey>(TKey key, params object?[] args) where TKey : struct, Enum
    {
        Sent?.Invoke(key.ToString(), args);
        if (!handlers.TryGetValue(Identity(key), out var registered)) return;
        foreach (var handler in Delegate.EnumerateInvocationList(registered))
        {
            if (handler.OwnerIsGone()) Remove(key, handler);
            else handler(args);
        }
    }

    public void Clear() => handlers.Clear();

    static (Type, int) Identity<TKey>(TKey key) where TKey : struct, Enum => (typeof(TKey), Unsafe.BitCast<TKey, int>(key));
}
