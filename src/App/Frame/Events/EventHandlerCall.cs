using System.Collections.Concurrent;
using System.Reflection;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Frame;

/// <summary>
/// Calls a handler with an event's values as its arguments, without allocating. Values beyond its parameters are ignored.
/// </summary>
static class EventHandlerCall
{
    public delegate void Call(Delegate handler, Values values);

    static readonly ConcurrentDictionary<Type, Call> byDelegateType = new();

    /// <summary>The values of one event.</summary>
    public readonly record struct Values(Type KeyType, int Key, object?[] All)
    {
        /// <summary>The value of the event at a place. One that was not sent is null, for a parameter that can be null.</summary>
        public T At<T>(int index)
        {
            object? value = index < All.Length ? All[index] : null;
            try { return (T)value!; }
            catch (Exception error) when (error is InvalidCastException or NullReferenceException)
            {
                throw new InvalidCastException($"Value {index} of {KeyType.Name}.{Enum.ToObject(KeyType, Key)} is "
                    + $"{value?.GetType().Name ?? "missing"}, but its handler takes {typeof(T).Name}");
            }
        }
    }

    public static Call For(Delegate handler) => handler switch
    {
        OnEvent => static (h, v) => ((OnEvent)h)(v.All),
        Action => static (h, _) => ((Action)h)(),
        _ => byDelegateType.GetOrAdd(handler.GetType(), Find),
    };

    /// <summary>The method below that is named like the delegate's type: Action`2 is called by Action2.</summary>
    static Call Find(Type type) =>
        typeof(EventHandlerCall).GetMethod(type.Name.Replace("`", ""), BindingFlags.NonPublic | BindingFlags.Static)
            ?.MakeGenericMethod(type.GenericTypeArguments).CreateDelegate<Call>()
        ?? throw new ArgumentException($"A handler takes up to five values, none of them optional: {type} doesn't");

    static void Action1<A>(Delegate h, Values v) => ((Action<A>)h)(v.At<A>(0));
    static void Action2<A, B>(Delegate h, Values v) => ((Action<A, B>)h)(v.At<A>(0), v.At<B>(1));
    static void Action3<A, B, C>(Delegate h, Values v) => ((Action<A, B, C>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2));
    static void Action4<A, B, C, D>(Delegate h, Values v) => ((Action<A, B, C, D>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2), v.At<D>(3));
    static void Action5<A, B, C, D, E>(Delegate h, Values v) =>
        ((Action<A, B, C, D, E>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2), v.At<D>(3), v.At<E>(4));

    // A lambda that assigns, such as "(bool on) => node.Active = on", has a result, which is ignored
    static void Func1<R>(Delegate h, Values v) => ((Func<R>)h)();
    static void Func2<A, R>(Delegate h, Values v) => ((Func<A, R>)h)(v.At<A>(0));
    static void Func3<A, B, R>(Delegate h, Values v) => ((Func<A, B, R>)h)(v.At<A>(0), v.At<B>(1));
    static void Func4<A, B, C, R>(Delegate h, Values v) => ((Func<A, B, C, R>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2));
    static void Func5<A, B, C, D, R>(Delegate h, Values v) => ((Func<A, B, C, D, R>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2), v.At<D>(3));
    static void Func6<A, B, C, D, E, R>(Delegate h, Values v) =>
        ((Func<A, B, C, D, E, R>)h)(v.At<A>(0), v.At<B>(1), v.At<C>(2), v.At<D>(3), v.At<E>(4));
}
