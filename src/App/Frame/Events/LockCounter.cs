namespace Wheelhouse.Frame;

/// <summary>
/// Counts the locks that are taken while it exists. Those taken before are left out: their release would else lift a lock that still holds.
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
        (this.told, this.kinds) = (told, kinds);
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
