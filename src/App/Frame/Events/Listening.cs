using Engine;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Frame;

/// <summary>Lets a component listen until it is destroyed.</summary>
public static class Listening
{
    /// <summary>Hears an event of the application: <c>this.Bus(Event_RobotBuff, (int id, bool on) => …)</c>.</summary>
    public static void Bus<TKey>(this Component owner, TKey key, Delegate handler) where TKey : struct, Enum
    {
        owner.AtEnd(() => EventMachine.Unregister(key, handler));
        EventMachine.Register(key, handler);
    }

    public static void Bus<TKey>(this Component owner, TKey key, OnEvent handler) where TKey : struct, Enum =>
        owner.Bus(key, (Delegate)handler);

    /// <summary>Hears each new value of a setting or rule.</summary>
    public static void Watch<T>(this Component owner, IStoredValue<T> value, Action<T> listener) =>
        owner.Watch(value.Node, stored => listener(value.From(stored)));

    /// <summary>Hears each new value of a node of the data pool.</summary>
    public static void Watch(this Component owner, IDataNode node, DataCallback listener)
    {
        owner.AtEnd(() => node.StopListener(listener));
        node.StartListener(listener);
    }
}
