using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Bridge;

/// <summary>Speaks with the device library: sends it events, reads from it, and passes what it tells to those who registered.</summary>
public sealed class ZylDeviceBridge : BridgeComponent<ZylDeviceBridge>
{
    const int MAX_AVAILABLE_VALUE_LENGTH = 2048;

    static readonly ZylBridgeEventType[] types = Enum.GetValues<ZylBridgeEventType>();

    readonly ConcurrentDictionary<ZylBridgeEventType, ZylEventHandler[]> m_EventHandlers = [];
    readonly Application mApplication = Application.Current;
    IDeviceLibrary? mLibrary;
    Action<int>? mRender;

    protected override void OnCreate()
    {
        base.OnCreate();
        mLibrary = Outside.Current.Device;
        if (mLibrary is null) return;
        mLibrary.CreateDeviceBridge("Vyrmek", debuggable: false);
        SetCallback(OnRecvEventCallback);
        if (mLibrary.DeviceBridgeInitialize()) Debuger.Log("[VTL] Device bridge initialized");
        else Debuger.LogError("[VTL] Device bridge could not be initialized");
    }

    protected override void OnDestroy()
    {
        if (mLibrary is null) return;
        SetCallback(null);
        mLibrary.DeviceBridgeUninitialze();
        mLibrary.DestroyDeviceBridge();
        mLibrary = null;
        mRender = null;
        Debuger.Log("[VTL] Device bridge uninitialized");
    }

    void SetCallback(BridgeEventCallback? callback)
    {
        foreach (var type in types) mLibrary!.BridgeSetEventCallback(new ZylBridgeEvent(type).GetCode(), callback);
    }

    /// <summary>Calls the handler for every event of a type from now on, after those that came before it.</summary>
    public void RegisterEventHandler(ZylEventHandler handler, ZylBridgeEventType type)
    {
        var known = m_EventHandlers.GetValueOrDefault(type, []);
        if (!known.Contains(handler)) m_EventHandlers[type] = [.. known, handler];
    }

    public void UnregisterEventHandler(ZylEventHandler handler)
    {
        foreach (var (type, known) in m_EventHandlers) m_EventHandlers[type] = Array.FindAll(known, other => other != handler);
    }

    public void SendEvent(ZylBridgeEvent e) => SendEvent(e, [], 0);
    public void SendEvent(ZylBridgeEvent e, ReadOnlySpan<byte> record) => SendEvent(e, record, 0);
    public void SendEvent(ZylBridgeEvent e, ReadOnlySpan<byte> record, ulong tag) => mLibrary?.BridgeSendEvent(e.GetCode(), record, tag);
    public void SendEvent(ZylBridgeEvent e, string text, ulong tag) => mLibrary?.BridgeSendEventWithString(e.GetCode(), text, tag);
    public void SendEvent(ZylBridgeEvent e, ulong number, ulong tag) => mLibrary?.BridgeSendEventWithNumber(e.GetCode(), number, tag);

    /// <summary>What draws the newest frame of the camera into its texture; null without a library.</summary>
    public Action<int>? GetRenderEventFun() => mRender ??= mLibrary?.GetRenderEventFunc();

    /// <summary>Reads a text that the library knows; empty when it gives no answer.</summary>
    public string GetStringValueWithEvent(ZylBridgeEvent e)
    {
        Span<byte> answer = stackalloc byte[MAX_AVAILABLE_VALUE_LENGTH];
        Read(e, answer);
        string text = ZylTextCoding.StringFromPtr(answer);
        CryptographicOperations.ZeroMemory(answer);   // it may have been a secret
        return text;
    }

    /// <summary>Reads a number that the library knows; 0 when it gives no answer.</summary>
    public int GetIntValueWithEvent(ZylBridgeEvent e)
    {
        Span<byte> answer = stackalloc byte[MAX_AVAILABLE_VALUE_LENGTH];
        Read(e, answer);
        return BinaryPrimitives.ReadInt32LittleEndian(answer);
    }

    void Read(ZylBridgeEvent e, Span<byte> answer)
    {
        answer.Clear();
        mLibrary?.BridgeReadValue(e.GetCode(), answer);
    }

    void OnRecvEventCallback(ulong code, ReadOnlySpan<byte> data, ulong tag)
    {
        mApplication.Enter();   // the library has started this thread itself
        var e = new ZylBridgeEvent(code);
        if (e.Type == PrintLog) return;
        if (!m_EventHandlers.TryGetValue(e.Type, out var known))
        {
            if (IsAboutKey(e.Type)) Debuger.LogError($"[VTL] No event callback found for {e.Type} {e.SubType:X8}");
            return;
        }
        if (data.Length < ShortestPayload(e, tag))
        {
            Debuger.LogWarning($"[VTL] {e.Type} {e.SubType:X8} is dropped: {data.Length} bytes are too few");
            return;
        }
        foreach (var handler in known)
        {
            try { handler.OnEventCallback(e, data, tag); }
            catch (Exception error) { Scene.Report(error); }
        }
    }

    /// <summary>The fewest bytes that an event of a type may carry. Handlers rely on them.</summary>
    static int ShortestPayload(ZylBridgeEvent e, ulong tag) => e.Type switch
    {
        NativeFunctions => (ZylNativeFunctionKeys)e.SubType switch
        {
            ZylNativeFunctionKeys.APPStatus or ZylNativeFunctionKeys.ShareFile => sizeof(int),
            ZylNativeFunctionKeys.OpenFileDialog or ZylNativeFunctionKeys.WLANWiFiSelection => 1,   // even an empty text has its NUL
            _ => 0,
        },
        LocalAblum when e.SubType == (uint)ZylLocalAblumKeys.RecordTime => sizeof(long),
        FirmwareUpgrade when ZylFirmwareUpgradeController.CarriesNumber((ZylFirmwareUpgradeSubTypes)e.SubType) => sizeof(int),
        VideoTransferSpeed => sizeof(long),
        AudioDataRecv => sizeof(float),
        _ => IsAboutKey(e.Type) && (ZylBridgeDataType)(tag >> 56) == ZylBridgeDataType.Number ? sizeof(long) : 0,
    };

    static bool IsAboutKey(ZylBridgeEventType type) => type is SetValue or GetValue or PerformAction or StartListening;
}
