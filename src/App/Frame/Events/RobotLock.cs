namespace Wheelhouse.Frame;

/// <summary>One holder's share in a lock that is counted. However often it is taken or given back, it counts once.</summary>
/// <param name="kind">The event that announces it: control, gun or health.</param>
public sealed class RobotLock(CommonEventID kind = CommonEventID.Event_RobotLockControl)
{
    sealed class Holders : List<RobotLock>;

    /// <summary>All locks that are held now.</summary>
    internal static List<RobotLock> All => Application.Current.Part<Holders>();

    internal CommonEventID Kind => kind;

    public bool Held
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) All.Add(this);
            else All.Remove(this);
            EventMachine.SendEvent(kind, value);
        }
    }
}
