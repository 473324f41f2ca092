using Engine;

namespace Wheelhouse.Battle;

/// <summary>
/// A component of which every machine in a room has a copy. The copies talk through synchronised values, commands and host calls.
/// Declare these in the constructor, never in a field's initialiser. Messages name them by the number of their declaration, and a
/// subclass's initialisers run before the constructor of its base class: adding one there would renumber those of the base class,
/// and programs of another version would understand each other wrongly.
/// </summary>
public abstract partial class NetObject : Component
{
    readonly List<ISynced> values = [];

    /// <summary>
    /// The numbers of the values with which each class of the object begins: a subclass's values are sent behind a change mask of their
    /// own.
    /// </summary>
    readonly List<int> classes = [0];
    uint changed;

    public NetRoom Room { get; private set; } = null!;
    public uint NetId { get; private set; }

    /// <summary>The peer that may send it commands.</summary>
    public int Owner { get; private set; }

    /// <summary>Whether this is the host's copy.</summary>
    public bool IsOnHost => Room is { IsHost: true };

    /// <summary>Whether this is the owner's copy.</summary>
    public bool IsMine => Owner == Room?.Peer;

    /// <summary>Whether it stays when the room changes its scene.</summary>
    protected internal virtual bool OutlastsScenes => false;

    internal string Template { get; private set; } = "";
    internal bool HasChanged => changed != 0;

    /// <summary>On the host: the guest whose message changed it last; null if that was the host itself.</summary>
    internal RoomPeer? ChangedBy { get; private set; }

    /// <summary>The copy has its id, its owner and its first values, for which no hooks run.</summary>
    protected internal virtual void Spawned() { }

    /// <summary>The copy stands for this machine in the scene that was just loaded.</summary>
    protected internal virtual void BecameOwn() { }

    /// <param name="start">The value before the host sets one.</param>
    /// <param name="hook">Runs on every machine when the host sets the value.</param>
    /// <param name="isValid">Other values are refused, whoever sends them.</param>
    protected internal Synced<T> Sync<T>(T start, Action<T>? hook = null, Func<T, bool>? isValid = null)
    {
        var value = new Synced<T>(this, values.Count, start, hook, isValid);
        values.Add(value);
        return value;
    }

    /// <summary>
    /// Marks the end of a base class's constructor, so that what subclasses declare is sent behind a change mask of its own.
    /// </summary>
    protected void EndOfBaseValues() => classes.Add(values.Count);

    /// <summary>Drops the message that is being handled, unless what it says is allowed.</summary>
    protected internal static void Require(bool condition) => BadMessageException.ThrowUnless(condition, "a value is not allowed");

    internal void Join(NetRoom room, uint id, int owner, string template)
    {
        Room = room;
        NetId = id;
        Owner = owner;
        Template = template;
    }

    internal void MarkChanged(int bit)
    {
        changed |= 1u << bit;
        ChangedBy = Room.Cause;
    }

    internal void WriteAll(NetWriter writer)
    {
        foreach (var value in values) value.Write(writer);
    }

    internal void ReadAll(NetReader reader)
    {
        foreach (var value in values) value.Read(reader);
        reader.End();
        foreach (var value in values) value.Commit();
    }

    internal void WriteChanges(NetWriter writer)
    {
        for (int bit = 0; bit < values.Count; bit++)
        {
            if (classes.Contains(bit)) writer.Put(changed);
            if (Has(changed, bit)) values[bit].Write(writer);
        }
        changed = 0;
    }

    /// <summary>Stores all of the values or none, and adds them to those whose hooks are due.</summary>
    internal void ReadChanges(NetReader reader, List<ISynced> due)
    {
        uint mask = reader.Get<uint>();
        Require((ulong)mask >> values.Count == 0);
        for (int bit = 0; bit < values.Count; bit++)
        {
            if (bit > 0 && classes.Contains(bit)) Require(reader.Get<uint>() == mask);
            if (Has(mask, bit)) values[bit].Read(reader);
        }
        reader.End();
        for (int bit = 0; bit < values.Count; bit++)
        {
            if (!Has(mask, bit)) continue;
            values[bit].Commit();
            due.Add(values[bit]);
        }
    }

    static bool Has(uint mask, int bit) => (mask >> bit & 1) != 0;
}
