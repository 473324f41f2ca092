namespace Wheelhouse.Frame;

/// <summary>
/// Counts the locks that others hold, so that a piece of the cockpit works again only when the last of them has let go. A lock that was
/// held before the count began isn't in it, so its end must not lower the count either.
/// </summary>
public sealed class LockCounter : IDisposable
{
    readonly Action<bool>? told;
    readonly CommonEventID[] kinds;
    readonly List<RobotLock> earlier;

    /// <param name="told">Hears after each lock and each release whether none is held.</param>
    /// <param name="kinds">The events that share this count.</param>
    public LockCounter(Action<bool>? told, params CommonEventID[] kinds)
    {
        this.told = told;
        this.kinds = kinds;
        earlier = RobotLock.All.FindAll(held => kinds.Contains(held.Kind));
        foreach (var kind in kinds) EventMachine.Register(kind, OnLockControl);
    }

    public int Count { get; private set; }

    public void Dispose()
    {
        foreach (var kind in kinds) EventMachine.Unregister(kind, OnLockControl);
    }

    void OnLockControl(bool locked)
    {
        if (earlier.RemoveAll(static known => !known.Held) > 0) return;
        Count = Math.Max(0, Count + (locked ? 1 : -1));
        told?.Invoke(Count == 0);
    }
}
