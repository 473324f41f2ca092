/*
 * Passes events from the callers of Send to the application's callbacks through a queue that one
 * background thread empties in order. Each event keeps a rented buffer until Run has delivered it
 * and gives it back. The scene's work count rises as an event is queued and falls once it is
 * handled.
 */
using System.Buffers;
using System.Collections.Concurrent;
using System.Text;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Computer;

namespace Wheelhouse.Virtual;

/// <summary>Sends events to the application in order, on a thread of its own.</summary>
sealed class EventQueue : ILibraryEvents
{
    /// <summary>
    /// Length is kept because a rented array may be longer than asked for.
    /// </summary>
    readonly record struct Event(ulong Code, ulong Tag, byte[] Data, int Length);

    readonly ConcurrentDictionary<ZylBridgeEventType, BridgeEventCallback> callbacks = [];
    readonly BlockingCollection<Event> events = [];
    readonly Scene application;
    readonly Thread thread;

    /// <param name="application">Waits for the thread where its clock is stepped by a test.</param>
    public EventQueue(Scene application)
    {
        this.application = application;
        thread = new(Run) { IsBackground = true, Name = "Virtual robot" };
    }

    public void Start() => thread.Start();

    /// <summary>Stops the queue: after this nobody is called any more.</summary>
    public void Stop()
    {
        // The thread still delivers what is queued, then ends; a later Send throws. Called from a
        // callback, Join would wait for its own thread forever.
        events.CompleteAdding();
        thread.Join();
    }

    public void SetCallback(ulong code, BridgeEventCallback? callback)
    {
        var type = new ZylBridgeEvent(code).Type;
        if (callback is null) callbacks.TryRemove(type, out _);
        else callbacks[type] = callback;
    }

    public void Send(ZylBridgeEvent e, ReadOnlySpan<char> text, ulong tag = 0)
    {
        byte[] data = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length) + 1);
        Add(new(e.GetCode(), tag, data, text.Write(data)));
    }

    public void Send(ZylBridgeEvent e, ReadOnlySpan<byte> bytes)
    {
        byte[] data = ArrayPool<byte>.Shared.Rent(bytes.Length);
        bytes.CopyTo(data);
        Add(new(e.GetCode(), 0, data, bytes.Length));
    }

    void Add(Event e)
    {
        // Counted before queueing, or the thread could count it down first.
        application.CountWork(1);
        events.Add(e);
    }

    void Run()
    {
        foreach (var e in events.GetConsumingEnumerable())
        {
            // Looked up at delivery, not at sending: without a callback by then the event is
            // dropped, but its buffer and count are still settled.
            var callback = callbacks.GetValueOrDefault(new ZylBridgeEvent(e.Code).Type);
            callback?.Invoke(e.Code, e.Data.AsSpan(0, e.Length), e.Tag);
            ArrayPool<byte>.Shared.Return(e.Data);
            application.CountWork(-1);
        }
    }
}
