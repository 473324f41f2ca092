using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.BaseEventMachine;

namespace Wheelhouse.Control;

/// <summary>
/// Listeners to the robot, the bus and stored values that end together: for a system, or for a part of a component's life.
/// What lasts as long as a component needs none: see <see cref="Listening"/> and <see cref="RobotListening"/>.
/// </summary>
/// <param name="owner">In whose name the robot is listened to.</param>
public sealed class Subscriptions(IControl control, object? owner = null) : IDisposable
{
    readonly List<Action> ends = [];

    /// <summary>The controller of the robot that is listened to.</summary>
    public IControl Control => control;

    /// <summary>Hears a key of the robot, mostly with its last value at once.</summary>
    public void Robot(ZylKeys key, Delegate handler)
    {
        ends.Add(() => control.RemoveListener(key, handler, owner));
        if (control is UnRealController simulator) ends.Add(simulator.Run(HearOnceFound(simulator, key, handler)).Stop);
        else control.AddListener(key, handler, owner);
    }

    /// <summary>Listens as soon as there is a robot. A simulated one comes late, because pages open while its arena still loads.</summary>
    static IEnumerator<Wait> HearOnceFound(UnRealController simulator, ZylKeys key, Delegate handler)
    {
        while (simulator.GetVirtualRobot() is null) yield return Wait.Frame;
        simulator.AddListener(key, handler);
        simulator.GetAvailableValue(key, handler);   // unlike a real one, it tells only what changes
        if (key != ZylKeys.ZylVyrmekSystemConnection) yield break;
        yield return Wait.Frame;   // as with a real one, so that whoever listens from the start has been set up completely
        SendTo(handler, key, [true]);
    }

    /// <summary>Hears an event of the application.</summary>
    public void Bus<TKey>(TKey key, Delegate handler) where TKey : struct, Enum
    {
        ends.Add(() => EventMachine.Unregister(key, handler));
        EventMachine.Register(key, handler);
    }

    public void Robot(ZylKeys key, OnEvent handler) => Robot(key, (Delegate)handler);

    public void Bus<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => Bus(key, (Delegate)handler);

    /// <summary>Hears each new value of a setting or rule.</summary>
    public void Value<T>(IStoredValue<T> value, Action<T> listener) => Value(value.Node, stored => listener(value.From(stored)));

    /// <summary>Hears each new value of a node of the data pool.</summary>
    public void Value(IDataNode node, DataCallback listener)
    {
        ends.Add(() => node.StopListener(listener));
        node.StartListener(listener);
    }

    public void Dispose()
    {
        foreach (var end in ends) end();
        ends.Clear();
    }
}
