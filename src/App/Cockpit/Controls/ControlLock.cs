using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Hides its node while the controls are locked. What somebody else has hidden stays so, and counts no locks.</summary>
public sealed class ControlLock : Component
{
    LockCounter? locks;

    /// <summary>The locks that are held; -1 while somebody else hides the node.</summary>
    public int Count => locks?.Count ?? -1;

    protected override void OnEnable()
    {
        locks ??= new(free => Node.Active = free, CommonEventID.Event_RobotLockControl);
        if (Count > 0) Node.Active = false;
    }

    protected override void OnDisable()
    {
        if (Count != 0) return;
        locks!.Dispose();
        locks = null;
    }

    protected override void OnDestroy() => locks?.Dispose();
}
