using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Virtual;

delegate void CommandHandler(Payload payload);
delegate bool CommandCondition(Payload payload);
delegate void BridgeEventHandler(ZylBridgeEvent e, Payload payload);

/// <summary>Who acts on each write and action. A command that nobody acts on is confirmed, but logged as an error, once.</summary>
sealed class CommandTable(KeyStore keys)
{
    readonly CommandHandler?[] handlers = new CommandHandler?[(int)ZylKeys.ZylKeysCount];
    readonly List<(ZylKeys Key, CommandCondition Holds)> refusals = [];
    readonly HashSet<ZylKeys> reported = [];

    /// <summary>Raised when a command is refused, but not for streamed ones, which would come in every frame.</summary>
    public event Action<ZylKeys>? Refused;

    public void Add(ZylKeys key, CommandHandler handler) => handlers[(int)key] += handler;

    public void AddRefusal(ZylKeys key, CommandCondition condition) => refusals.Add((key, condition));

    /// <param name="tag">0 for streamed commands, such as the sticks', which get no reply.</param>
    public void Execute(ZylBridgeEvent e, Payload payload, ulong tag)
    {
        var key = ZylKeyHelper.GetKeyByKeyValue(e.SubType);
        var error = !keys.IsConnected ? ReplyError.NoLink
            : IsRefused(key, payload) ? ReplyError.Refused
            : ReplyError.None;
        if (tag != 0) keys.SendReply(e, tag, error);
        if (error == ReplyError.Refused && payload.Number is null) Refused?.Invoke(key);
        if (error != ReplyError.None) return;
        if (e.Type == ZylBridgeEventType.SetValue && payload.Text is { } json) keys[key] = json;
        if (handlers[(int)key] is { } handler) handler(payload);
        else if (reported.Add(key)) Debuger.LogError($"The virtual robot does nothing about {key}");
    }

    bool IsRefused(ZylKeys key, Payload payload)
    {
        foreach (var refusal in refusals)
            if (refusal.Key == key && refusal.Holds(payload)) return true;
        return false;
    }
}
