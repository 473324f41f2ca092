using System.Collections.Concurrent;
using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>Stands between the application and its device library, where it records, adds and replaces events.</summary>
public sealed class TappedLibrary(IDeviceLibrary library) : IDeviceLibrary
{
    readonly ConcurrentDictionary<ZylBridgeEventType, BridgeEventCallback?> callbacks = [];

    /// <summary>The longest data that each event has carried.</summary>
    public ConcurrentDictionary<ZylBridgeEvent, byte[]> Recorded { get; } = [];

    /// <summary>What goes to the application in place of an event's own data. That of a key's report stands for its replies, too.</summary>
    public Dictionary<ZylBridgeEvent, byte[]> Replaced { get; init; } = [];

    public bool IsInUse => !callbacks.IsEmpty;

    /// <summary>Calls the application as the library would.</summary>
    public void Send(ZylBridgeEvent e, ReadOnlySpan<byte> data) => callbacks[e.Type]?.Invoke(e.GetCode(), data, 0);

    public void BridgeSetEventCallback(ulong code, BridgeEventCallback? callback)
    {
        callbacks[new ZylBridgeEvent(code).Type] = callback;
        library.BridgeSetEventCallback(code, callback is null ? null : Pass);
    }

    public int BridgeReadValue(ulong code, Span<byte> answer) =>
        Replaced.TryGetValue(AsReport(code), out byte[]? data) && data.AsSpan().TryCopyTo(answer)
            ? data.Length
            : library.BridgeReadValue(code, answer);

    public void CreateDeviceBridge(string name, bool debuggable) => library.CreateDeviceBridge(name, debuggable);
    public bool DeviceBridgeInitialize() => library.DeviceBridgeInitialize();
    public void DeviceBridgeUninitialze() => library.DeviceBridgeUninitialze();
    public void DestroyDeviceBridge() => library.DestroyDeviceBridge();
    public void BridgeSendEvent(ulong code, ReadOnlySpan<byte> record, ulong tag) => library.BridgeSendEvent(code, record, tag);
    public void BridgeSendEventWithString(ulong code, string text, ulong tag) => library.BridgeSendEventWithString(code, text, tag);
    public void BridgeSendEventWithNumber(ulong code, ulong number, ulong tag) => library.BridgeSendEventWithNumber(code, number, tag);
    public void Render(int eventId) => library.Render(eventId);

    void Pass(ulong code, ReadOnlySpan<byte> data, ulong tag)
    {
        var e = AsReport(code);
        if (!Recorded.TryGetValue(e, out byte[]? known) || data.Length > known.Length) Recorded[e] = data.ToArray();
        callbacks[new ZylBridgeEvent(code).Type]?.Invoke(code, Replaced.TryGetValue(e, out byte[]? other) ? other : data, tag);
    }

    static ZylBridgeEvent AsReport(ulong code)
    {
        var e = new ZylBridgeEvent(code);
        return e.Type < ZylBridgeEventType.StartListening ? new(ZylBridgeEventType.StartListening, e.SubType) : e;
    }
}
