using System.Buffers.Binary;
using System.Globalization;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.KeyAccessType;
using static Wheelhouse.Bridge.ZylBridgeEventType;
using static Wheelhouse.Bridge.ZylKeyHelper;

namespace Wheelhouse.Bridge;

/// <summary>
/// Reads, writes, does and hears everything that the robot has a key for.
/// Main thread only; replies and pushed values arrive there too, in a later frame.
/// </summary>
public sealed partial class ZylCommandController : BridgeComponent<ZylCommandController>, ZylEventHandler
{
    readonly CallbackDictionary callbackDelegate = new();
    readonly Dictionary<ZylKeys, ZylListeners> mListenerDictionary = [];
    readonly ZylDeviceBridge bridge = ZylDeviceBridge.Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        bridge.RegisterEventHandler(this, GetValue);
        bridge.RegisterEventHandler(this, SetValue);
        bridge.RegisterEventHandler(this, PerformAction);
        bridge.RegisterEventHandler(this, StartListening);
    }

    protected override void OnDestroy() => bridge.UnregisterEventHandler(this);

    /// <summary>What the device library remembers of a key, at once.</summary>
    public ZylResult GetAvailableValueForKey(ZylKeys key)
    {
        if (!HasAccessType(key, AccessType_Read)) throw new ZylException($"Get value failed. Key {key} can not read.");
        return new(bridge.GetStringValueWithEvent(Event(GetAvailableValue, key)), Debuger.LogWarning);
    }

    /// <summary>Asks the robot.</summary>
    public void GetValueForKey(ZylKeys key, Action<ZylResult> completion)
    {
        if (!HasAccessType(key, AccessType_Read)) throw new ZylException($"Get failed. Key {key} can not read.");
        bridge.SendEvent(Event(GetValue, key), [], callbackDelegate.addAction(CallbackType.Getter, completion));
    }

    public void SetValueForKey(ZylKeys key, ZylParamValue value, Action<ZylResult>? completion = null)
    {
        if (!HasAccessType(key, AccessType_Write)) throw new ZylException($"Set Value Error. Key {key} can not write.");
        if (!Takes(key, value)) throw new ZylException("Set Value Error: Parameter Type Error");
        Send(SetValue, key, value, completion);
    }

    /// <summary>Writes a number to a key that takes a switch, a number or a text.</summary>
    public void SetValueForKey(ZylKeys key, long value, Action<ZylResult>? completion = null)
    {
        if (!HasAccessType(key, AccessType_Write)) throw new ZylException($"Set Value Error: Key {key} can not write.");
        Send(SetValue, key, Wrap(key, value), completion);
    }

    public void performAction(ZylKeys key, Action<ZylResult>? completion = null)
    {
        RequireAction(key);
        bridge.SendEvent(Event(PerformAction, key), [], callbackDelegate.addAction(CallbackType.Setter, completion));
    }

    /// <summary>Has the robot do something with a value. A few keys that can only be written are sent that way, too.</summary>
    public void performAction(ZylKeys key, ZylParamValue value, Action<ZylResult>? completion = null)
    {
        if (!Takes(key, value)) throw new ZylException("Perform Action Error: Parameter Type Error");
        Send(PerformAction, key, value, completion);
    }

    public void performAction(ZylKeys key, long value, Action<ZylResult>? completion = null)
    {
        RequireAction(key);
        Send(PerformAction, key, Wrap(key, value), completion);
    }

    /// <summary>Streams a packed number, of which the next follows soon: no reply is expected, nothing allocated.</summary>
    public void directSendValue(ZylKeys key, ulong value) => bridge.SendEvent(Event(PerformAction, key), value, 0);

    /// <summary>Calls back with every new value of a key until the listener stops.</summary>
    /// <param name="fetch">Calls back at once, too, with what the device library remembers.</param>
    public void StartListeningOnKey(ZylKeys key, object listener, Action<ZylResult> completion, bool fetch = false)
    {
        if (!HasAccessType(key, AccessType_Read)) throw new ZylException($"Listen key failed. Key {key} can not read.");
        if (!mListenerDictionary.TryGetValue(key, out var known)) mListenerDictionary[key] = known = new();
        int before = known.Count;
        known.Add(listener, completion);
        if (known.Count > before) Debuger.Log($"QX: StartListening {key} ListenerNum: {known.Count}");
        if (before == 0) bridge.SendEvent(Event(StartListening, key));
        // A library that remembers nothing yet, as before the link, gives no answer; that is worth no warning
        if (!fetch || bridge.GetStringValueWithEvent(Event(GetAvailableValue, key)) is not { Length: > 0 } reply) return;
        if (new ZylResult(reply, Debuger.LogWarning) is { Succeeded: true } value) completion(value);
    }

    /// <summary>Ends what one object listens to.</summary>
    public void StopListening(object listener)
    {
        foreach (var key in mListenerDictionary.Keys) Stop(key, listener, "QX: StopListen:");
    }

    public void StopListening(ZylKeys key, object listener) => Stop(key, listener, "QX: StopListen2:");

    void Stop(ZylKeys key, object listener, string log)
    {
        if (!mListenerDictionary.TryGetValue(key, out var known)) return;
        for (int left = known.Remove(listener); left > 0; left--) Debuger.Log(log + ZylListeners.NameOf(listener));
        if (known.Count == 0) bridge.SendEvent(Event(ZylBridgeEventType.StopListening, key));
    }

    public void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag)
    {
        string? reply = (ZylBridgeDataType)(tag >> 56) switch
        {
            ZylBridgeDataType.String => data.StringFromPtr(),
            ZylBridgeDataType.Number => BinaryPrimitives.ReadInt64LittleEndian(data).ToString(CultureInfo.InvariantCulture),
            _ => null,
        };
        if (reply is null) return;
        ZylThreading.DispatchOnMainThread(() => OnCommandEventCallback(e.Type, reply, (uint)tag));
    }

    void OnCommandEventCallback(ZylBridgeEventType type, string reply, uint number)
    {
        if (type == StartListening && reply == "") return;
        var result = new ZylResult(reply, Debuger.LogWarning);
        if (type == GetValue) callbackDelegate.Complete(CallbackType.Getter, number, result);
        else if (type != StartListening) callbackDelegate.Complete(CallbackType.Setter, number, result);
        else if (mListenerDictionary.TryGetValue(result.Key, out var known)) known.Tell(result, Scene);
        else Debuger.Log($"QX: callbackListening {result.Key} Not Found!");
    }

    void Send(ZylBridgeEventType type, ZylKeys key, ZylParamValue value, Action<ZylResult>? completion)
    {
        var e = Event(type, key);
        uint number = callbackDelegate.addAction(CallbackType.Setter, completion);
        switch (value.EncodeType)
        {
            case ZylParamValueType.Number: bridge.SendEvent(e, value.EncodeNumber(), number); break;
            case ZylParamValueType.Struct: bridge.SendEvent(e, value.EncodeStruct(), number); break;
            default: bridge.SendEvent(e, value.Encode(), number); break;
        }
    }

    static void RequireAction(ZylKeys key)
    {
        if (!HasAccessType(key, AccessType_Action))
            throw new ZylException("Perform action failed. Key has no access type of AccessType_Action");
    }

    static bool Takes(ZylKeys key, ZylParamValue value) => value.GetType().IsAssignableFrom(GetKeyProperty(key)?.DataType);

    /// <summary>A number as the value that the key takes.</summary>
    static ZylParamValue Wrap(ZylKeys key, long number)
    {
        var type = GetKeyProperty(key)?.DataType;
        return type == typeof(ZylLongParamValue) ? new ZylLongParamValue(number)
            : type == typeof(ZylBoolParamValue) ? new ZylBoolParamValue(number > 0)
            : type == typeof(ZylFloatParamValue) ? new ZylFloatParamValue(number)
            : type == typeof(ZylStringParamValue) ? new ZylStringParamValue(number.ToString(CultureInfo.InvariantCulture))
            : throw new ZylException("Set Value Error: Parameter Type Error");
    }

    static ZylBridgeEvent Event(ZylBridgeEventType type, ZylKeys key) => new(type, GetKeyValueByKey(key));
}
