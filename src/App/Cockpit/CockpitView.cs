using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A page that drives the robot through its own eyes. It locks the controls as long as another page lies over it.</summary>
public abstract class CockpitView : UIView
{
    readonly RobotLock covered = new();
    bool entered;

    /// <summary>The loading page doesn't count: it fades out over a cockpit that is complete.</summary>
    bool IsCovered =>
        Scene.Pointers.Hit(Scene.Screen / 2)?.GetInParents<UIView>() is { } top and not ViewLoading
        && top != this && top != Node.Parent?.GetInParents<UIView>();

    protected override void OnStart()
    {
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, entered = true);
    }

    protected override void OnUpdate(float seconds) => covered.Held = IsCovered;

    protected override void OnDestroy()
    {
        covered.Held = false;
        if (entered) EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, false);
    }
}
