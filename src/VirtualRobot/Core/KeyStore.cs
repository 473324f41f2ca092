using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Virtual;

/// <summary>
/// The value of each key, as JSON. Changes are reported to the application if it listens.
/// A key that no module sets has the empty value of its class.
/// </summary>
sealed class KeyStore(EventQueue events, RobotMemory memory)
{
    const string False = """{"value":false}""";

    readonly string?[] values = new string?[(int)ZylKeys.ZylKeysCount];
    readonly HashSet<ZylKeys> listened = [], moments = [], remembered = [];
    readonly List<ZylKeys> connections = [];

    /// <summary>The application reads a key: the moment to set a value that is computed on demand.</summary>
    public event Action<ZylKeys>? Asked;

    public bool IsConnected { get; private set; }

    /// <summary>The value of a key; null for one that tells of moments. Setting an equal value reports nothing.</summary>
    public string? this[ZylKeys key]
    {
        get => moments.Contains(key) ? null : values[(int)key] ??= Empty(key)?.Encode();
        set
        {
            if (value != (IsConnected ? this[key] : values[(int)key])) Push(key, value!);
        }
    }

    public void Set(ZylKeys key, ZylParamValue value) => this[key] = value.Encode();

    // Written by hand: the serializer's first use of a class would delay the start
    public void Set(ZylKeys key, bool value) => SetSingle(key, JsonConvert.ToString(value));
    public void Set(ZylKeys key, long value) => SetSingle(key, JsonConvert.ToString(value));
    public void Set(ZylKeys key, float value) => SetSingle(key, JsonConvert.ToString(value));
    public void Set(ZylKeys key, string value) => SetSingle(key, JsonConvert.ToString(value));

    /// <summary>Parses the value, so it is not for every frame.</summary>
    public T Get<T>(ZylKeys key) where T : ZylParamValue, new() => new Payload { Text = this[key] }.Read<T>();

    /// <summary>Reports a value even when it is the same as before.</summary>
    public void Push(ZylKeys key, ZylParamValue value) => Push(key, value.Encode());

    public void Push(ZylKeys key, string json)
    {
        values[(int)key] = json;
        if (remembered.Contains(key)) memory.Set(key.ToString(), JToken.Parse(json));
        if (IsConnected) Report(key, json);
    }

    /// <summary>Declares keys that tell of something that happens and is over: whoever asks or links later hears nothing of it.</summary>
    public void DeclareMoments(params ZylKeys[] keys) => moments.UnionWith(keys);

    /// <summary>Declares a key that says whether a part is connected, and so reads false while there is no link.</summary>
    public void DeclareConnection(ZylKeys key, bool connected = true)
    {
        connections.Add(key);
        Set(key, connected);
    }

    /// <summary>Has keys outlast a restart from now on. A remembered value replaces the start value, so set that first.</summary>
    public void Remember(params ZylKeys[] keys)
    {
        foreach (var key in keys)
        {
            remembered.Add(key);
            if (memory.Get(key.ToString(), ZylKeyHelper.GetKeyProperty(key)!.DataType!) is ZylParamValue value)
                values[(int)key] = value.Encode();
        }
    }

    public bool IsListened(ZylKeys key) => listened.Contains(key);

    public void Listen(ZylBridgeEvent e)
    {
        if (e.Type == StartListening) listened.Add(Key(e));
        else listened.Remove(Key(e));
    }

    public void SendReply(ZylBridgeEvent e, ulong tag, ReplyError error) => events.Send(e, Reply(e.SubType, tag, error), tag);

    public void SendAnswer(ZylBridgeEvent e, ulong tag)
    {
        if (IsConnected) Asked?.Invoke(Key(e));
        events.Send(e, Answer(e, tag), tag);
    }

    /// <summary>The answer to a read that doesn't ask the robot; null while there is no value.</summary>
    public string? CachedAnswer(ZylBridgeEvent e) => Readable(Key(e)) is { } json ? Reply(e.SubType, 0, ReplyError.None, json) : null;

    string Answer(ZylBridgeEvent e, ulong tag) => Readable(Key(e)) is { } json
        ? Reply(e.SubType, tag, ReplyError.None, json)
        : Reply(e.SubType, tag, IsConnected ? ReplyError.NoValue : ReplyError.NoLink);

    /// <summary>Reports all values, beginning with some in a fixed order.</summary>
    public void Connect(ZylKeys[] first)
    {
        IsConnected = true;
        foreach (var key in first.Concat(listened.Except(first).Order()))
            if (this[key] is { } json) Report(key, json);
    }

    public void Disconnect()
    {
        IsConnected = false;
        foreach (var key in connections) Report(key, False);
    }

    string? Readable(ZylKeys key) => IsConnected ? this[key]
        : connections.Contains(key) ? False
        : null;

    void SetSingle(ZylKeys key, string json) => this[key] = $$"""{"value":{{json}}}""";

    void Report(ZylKeys key, string json)
    {
        if (!listened.Contains(key)) return;
        uint number = ZylKeyHelper.GetKeyValueByKey(key);
        var reply = Write(number, 0, ReplyError.None, json);
        events.Send(new(StartListening, number), reply.Text);
        reply.Clear();
    }

    static ZylParamValue? Empty(ZylKeys key) =>
        ZylKeyHelper.GetKeyProperty(key)?.DataType is { } type ? (ZylParamValue)Activator.CreateInstance(type)! : null;

    static ZylKeys Key(ZylBridgeEvent e) => ZylKeyHelper.GetKeyByKeyValue(e.SubType);

    static string Reply(uint key, ulong tag, ReplyError error, string json = "\"\"") => Write(key, tag, error, json).ToStringAndClear();

    /// <summary>Into a borrowed buffer, which is given back by clearing.</summary>
    static DefaultInterpolatedStringHandler Write(uint key, ulong tag, ReplyError error, string json) =>
        $$"""{"Tag":{{tag}},"Key":{{key}},"Error":{{(int)error}},"Value":{{json}}}""";
}
