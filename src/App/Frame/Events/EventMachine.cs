namespace Wheelhouse.Frame;

/// <summary>The application's own bus, on which its systems and screens talk.</summary>
public sealed class EventMachine : BaseEventMachine
{
    public static EventMachine It => Application.Current.Part<EventMachine>();

    public static void Register<TKey>(TKey key, Delegate handler) where TKey : struct, Enum => It.Add(key, handler);

    public static void Unregister<TKey>(TKey key, Delegate handler) where TKey : struct, Enum => It.Remove(key, handler);

    public static void Register<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => It.Add(key, handler);

    public static void Unregister<TKey>(TKey key, OnEvent handler) where TKey : struct, Enum => It.Remove(key, handler);

    public static void SendEvent<TKey>(TKey key, params object?[] args) where TKey : struct, Enum => It.Send(key, args);

    /// <summary>Drops the bus with all its handlers; its next use makes an empty one.</summary>
    public static void SetNull() => Application.Current.DropPart<EventMachine>();
}
