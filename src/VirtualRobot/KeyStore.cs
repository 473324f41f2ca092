using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Virtual;

/// <summary>What the robot has for each key. Changes are told to whoever listens.</summary>
sealed class KeyStore(Delivery delivery, Link link)
{
    /// <summary>Errors of a reply: the robot can't be reached, or there is nothing to tell.</summary>
    const int NoLink = 1, NoValue = 2;

    readonly string?[] values = new string?[(int)ZylKeys.ZylKeysCount];
    readonly bool[] listened = new bool[(int)ZylKeys.ZylKeysCount];

    /// <summary>A key's value as JSON; null for what happens and is over.</summary>
    public string? this[ZylKeys key]
    {
        get => values[(int)key] ??= KeyValues.Start(key);
        set
        {
            if (value != this[key]) Push(key, value!);
        }
    }

    /// <summary>Tells a value even when it is the same as before.</summary>
    public void Push(ZylKeys key, string json)
    {
        if (!KeyValues.IsOver(key)) values[(int)key] = json;
        if (link.IsUp) Tell(key, json);
    }

    public void Listen(ZylBridgeEvent e) => listened[(int)Key(e)] = e.Type == StartListening;

    public void Read(ZylBridgeEvent e, ulong tag) => delivery.Tell(e, Answer(e, tag), tag);

    /// <summary>Says that a word was taken, or that it never reached the robot.</summary>
    public void Confirm(ZylBridgeEvent e, ulong tag) => delivery.Tell(e, Reply(e.SubType, tag, link.IsUp ? 0 : NoLink), tag);

    public string Answer(ZylBridgeEvent e, ulong tag)
    {
        var key = Key(e);
        string? json = link.IsUp ? this[key] : KeyValues.Connections.Contains(key) ? KeyValues.No : null;
        return json is null ? Reply(e.SubType, tag, link.IsUp ? NoValue : NoLink) : Reply(e.SubType, tag, 0, json);
    }

    /// <summary>After the link has changed: everything, in the order that the application wants, or only that the link is gone.</summary>
    public void TellLink()
    {
        if (!link.IsUp)
        {
            foreach (var key in KeyValues.Connections) Tell(key, KeyValues.No);
            return;
        }
        foreach (var key in KeyValues.First) Tell(key, this[key]!);
        for (var key = ZylKeys.ZylKeyNone; key < ZylKeys.ZylKeysCount; key++)
            if (listened[(int)key] && this[key] is { } json && !KeyValues.First.Contains(key)) Tell(key, json);
    }

    void Tell(ZylKeys key, string json)
    {
        if (!listened[(int)key]) return;
        uint number = ZylKeyHelper.GetKeyValueByKey(key);
        delivery.Tell(new(StartListening, number), Reply(number, 0, 0, json));
    }

    static ZylKeys Key(ZylBridgeEvent e) => ZylKeyHelper.GetKeyByKeyValue(e.SubType);

    static string Reply(uint key, ulong tag, int error, string json = "\"\"") =>
        $$"""{"Tag":{{tag}},"Key":{{key}},"Error":{{error}},"Value":{{json}}}""";
}
