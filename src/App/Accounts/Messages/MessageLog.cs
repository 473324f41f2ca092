using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Accounts;

/// <summary>The robot's latest messages of this run, newest first.</summary>
public sealed class MessageLog
{
    const int Most = 100;

    readonly List<MessageLogEntity> entries = [];

    public static MessageLog Current => Application.Current.Part<MessageLog>();

    public IReadOnlyList<MessageLogEntity> Entries => entries;

    public event Action? Changed;

    /// <summary>Takes the codes that hold now: new ones get a line, and the lines of others are over.</summary>
    internal void SetCodes(IEnumerable<MessageEntity> messages) => Set(static entry => entry.Code is not null,
        messages.Select(static message => new MessageLogEntity(message.Device, message.intData)));

    /// <summary>Takes the modules that are missing now: new ones get a line, and the lines of others are over.</summary>
    internal void SetMissing(IEnumerable<ZylRobotDeviceType> modules) =>
        Set(static entry => entry.Code is null, modules.Select(static module => new MessageLogEntity(module, null)));

    void Set(Predicate<MessageLogEntity> isOfKind, IEnumerable<MessageLogEntity> reported)
    {
        var now = reported.DistinctBy(static entry => entry.MessageId).ToList();
        var before = entries.FindAll(entry => entry.Holds && isOfKind(entry));
        var added = now.FindAll(entry => !before.Exists(known => known.MessageId == entry.MessageId));
        var over = before.FindAll(known => !now.Exists(entry => known.MessageId == entry.MessageId));
        if (added.Count + over.Count == 0) return;
        foreach (var entry in over) entry.Holds = false;
        entries.InsertRange(0, added);
        if (entries.Count > Most) entries.RemoveRange(Most, entries.Count - Most);
        Changed?.Invoke();
    }
}
