using System.Runtime.CompilerServices;

namespace Wheelhouse.Frame;

/// <summary>
/// A bus: calls everyone who registered for a key. The same number in two enumerations is two keys.
/// A handler takes the event's values as typed parameters, <c>(int id, bool on) => …</c>, or all of them as an <see cref="OnEvent"/>.
/// </summary>
public class BaseEventMachine
{
    /// <summary>Takes the values of an event, by position.</summary>
    public delegate void OnEvent(object?[] args);

    readonly record struct Entry(Delegate Handler, EventHandlerCall.Call Call);

    /// <summary>The arrays are replaced, never changed, so that handlers may come and go during an event.</summary>
    readonly Dictionary<(Type, int), Entry[]> entries = [];

    /// <summary>Told of every event by its name, before the handlers: for tools that watch.</summary>
    public event Action<string, object?[]>? Sent;

    /// <summary>Pass a method: its object and name tell a handler from others, and the same one is held only once.</summary>
    public void Add<TKey>(TKey key, Delegate handler) where TKey : struct, Enum
    {
        var registered = entries.GetValueOrDefault(Identity(key), []);
        if (Array.Exists(registered, entry => entry.Handler == handler)) return;
        // An event that is seldom sent must not keep every page that ever waited for it
        var alive = Array.FindAll(registered, static entry => !entry.Handler.OwnerIsGone());
        entries[Identity(key)] = [.. alive, new(handler, EventHandlerCall.For(handler))];
    }

    public void Remove<TKey>(TKey key, Delegate handler) where TKey : struct, Enum
    {
        if (entries.TryGetValue(Identity(key), out var registered))
            entries[Identity(key)] = Array.FindAll(registered, entry => entry.Handler != handler);
    }

    public void Add<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => Add(key, (Delegate)handler);

    public void Remove<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => Remove(key, (Delegate)handler);

    /// <summary>
    /// Calls the handlers that are registered now, in their order, before it returns.
    /// One that fails keeps the event from those after it, and the sender gets the exception.
    /// </summary>
    public void Send<TKey>(TKey key, params object?[] args) where TKey : struct, Enum
    {
        Sent?.Invoke(key.ToString(), args);
        var (type, number) = Identity(key);
        if (!entries.TryGetValue((type, number), out var registered)) return;
        foreach (var (handler, call) in registered)
        {
            if (handler.OwnerIsGone()) Remove(key, handler);
            else call(handler, new(type, number, args));
        }
    }

    /// <summary>Gives an event to one handler alone, registered or not.</summary>
    public static void SendTo<TKey>(Delegate handler, TKey key, object?[] args) where TKey : struct, Enum =>
        EventHandlerCall.For(handler)(handler, new(typeof(TKey), Identity(key).Number, args));

    public void Clear() => entries.Clear();

    static (Type, int Number) Identity<TKey>(TKey key) where TKey : struct, Enum => (typeof(TKey), Unsafe.BitCast<TKey, int>(key));
}
