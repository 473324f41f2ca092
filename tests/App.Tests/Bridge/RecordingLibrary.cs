using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using Engine.Tests;
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

/// <summary>
/// A device library that writes down what reaches it. What a test has it tell goes out as a real one would do it:
/// on a thread of its own that the application didn't start, in order, in memory that is used again at once.
/// </summary>
sealed class RecordingLibrary : IDeviceLibrary, IDisposable
{
    sealed record Event(ulong Code, byte[] Data, ulong Tag);

    readonly BlockingCollection<Event> events = [];
    readonly ConcurrentDictionary<ulong, BridgeEventCallback> callbacks = [];
    readonly ConcurrentQueue<string> sent = [];
    readonly Thread thread;
    readonly int mainThread = Environment.CurrentManagedThreadId;
    int waiting;

    public RecordingLibrary()
    {
        thread = new(Deliver);
        thread.UnsafeStart();
    }

    public bool Starts { get; set; } = true;

    /// <summary>What it answers at once, by code.</summary>
    public Dictionary<ulong, byte[]> Known { get; } = [];

    /// <summary>Called for every event sent, to answer it.</summary>
    public Action<ZylBridgeEvent, string, ulong> Answer { get; set; } = (_, _, _) => { };

    /// <summary>What was sent since the last look: type, subtype, payload and tag.</summary>
    public string[] Sent()
    {
        string[] lines = [.. sent];
        sent.Clear();
        return lines;
    }

    public void Tell(ZylBridgeEvent e, string text, ulong tag = 0) => Tell(e, [.. Encoding.UTF8.GetBytes(text), 0], tag);

    public void Tell(ZylBridgeEvent e, byte[] data, ulong tag = 0)
    {
        Interlocked.Increment(ref waiting);
        events.Add(new(e.GetCode(), data, tag));
    }

    /// <summary>Waits until everything was told.</summary>
    public void Settle() => Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref waiting) == 0, Patience.Milliseconds));

    public void Dispose()
    {
        events.CompleteAdding();
        thread.Join();
    }

    void Deliver()
    {
        byte[] memory = new byte[65536];
        foreach (var e in events.GetConsumingEnumerable())
        {
            e.Data.CopyTo(memory, 0);
            if (callbacks.TryGetValue(e.Code & ~0xFFFFFFFFul, out var callback)) callback(e.Code, memory.AsSpan(0, e.Data.Length), e.Tag);
            memory.AsSpan(0, e.Data.Length).Fill(0xFF);
            Interlocked.Decrement(ref waiting);
        }
    }

    void Write(ulong code, string payload, ulong tag)
    {
        Assert.Equal(mainThread, Environment.CurrentManagedThreadId);
        var e = new ZylBridgeEvent(code);
        sent.Enqueue($"{e.Type} {e.SubType:X} {payload}#{tag}");
        Answer(e, payload, tag);
    }

    void IDeviceLibrary.CreateDeviceBridge(string name, bool debuggable) => sent.Enqueue($"create {name} {debuggable}");

    bool IDeviceLibrary.DeviceBridgeInitialize()
    {
        sent.Enqueue($"initialize with {callbacks.Count} callbacks");
        return Starts;
    }

    void IDeviceLibrary.DeviceBridgeUninitialze() => sent.Enqueue($"uninitialize with {callbacks.Count} callbacks");
    void IDeviceLibrary.DestroyDeviceBridge() => sent.Enqueue("destroy");

    void IDeviceLibrary.BridgeSetEventCallback(ulong code, BridgeEventCallback? callback)
    {
        if (callback is null) callbacks.TryRemove(code, out _);
        else callbacks[code] = callback;
    }

    void IDeviceLibrary.BridgeSendEvent(ulong code, ReadOnlySpan<byte> record, ulong tag) => Write(code, Convert.ToHexString(record), tag);
    void IDeviceLibrary.BridgeSendEventWithString(ulong code, string text, ulong tag) => Write(code, text, tag);

    void IDeviceLibrary.BridgeSendEventWithNumber(ulong code, ulong number, ulong tag) =>
        Write(code, number.ToString(CultureInfo.InvariantCulture), tag);

    int IDeviceLibrary.BridgeReadValue(ulong code, Span<byte> answer)
    {
        if (!Known.TryGetValue(code, out byte[]? value)) return 0;
        value.CopyTo(answer);
        return value.Length;
    }

    void IDeviceLibrary.Render(int eventId) => sent.Enqueue($"render {eventId}");
}
