namespace Wheelhouse.Battle;

/// <summary>What a <see cref="NetObject"/> needs of its synchronised values, whatever their type.</summary>
interface ISynced
{
    void Write(NetWriter writer);

    /// <summary>Reads and checks a value, which counts only after <see cref="Commit"/>.</summary>
    void Read(NetReader reader);
    void Commit();
    void RunHook();
}

/// <summary>A value of a <see cref="NetObject"/> that the host sets for all machines.</summary>
public sealed class Synced<T> : ISynced
{
    readonly NetObject owner;
    readonly int bit;
    readonly Action<T>? hook;
    readonly Func<T, bool>? isValid;
    T current, received;
    bool inHook;

    internal Synced(NetObject owner, int bit, T start, Action<T>? hook, Func<T, bool>? isValid) =>
        (this.owner, this.bit, current, received, this.hook, this.isValid) = (owner, bit, start, start, hook, isValid);

    /// <summary>
    /// Set on the host, also to what it was, it runs the hook at once and on each guest when it arrives.
    /// Set on a guest it changes that copy alone, without the hook.
    /// </summary>
    public T Value
    {
        get => current;
        set
        {
            current = Checked(value);
            if (!owner.IsOnHost) return;
            owner.MarkChanged(bit);
            RunHook();
        }
    }

    /// <summary>On the host, has every machine run the hook with the value that there is.</summary>
    public void Repeat() => Value = current;

    void ISynced.Write(NetWriter writer) => writer.Put(current);
    void ISynced.Read(NetReader reader) => received = Checked(reader.Get<T>());
    void ISynced.Commit() => current = received;
    void ISynced.RunHook() => RunHook();

    void RunHook()
    {
        if (hook is null || inHook || owner.Destroyed) return;
        inHook = true;
        owner.Room.RunHere(current, hook);
        inHook = false;
    }

    T Checked(T value) => isValid?.Invoke(value) == false ? throw new BadMessageException("a value is out of range") : value;
}
