using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A page that drives the robot through its own eyes. It locks the controls as long as another page lies over it.</summary>
public abstract class CockpitView : UIView
{
    readonly RobotLock covered = new();
    bool entered;

    /// <summary>Whether mouse, keys and sticks belong to the robot here. To be said before the page's first frame.</summary>
    protected bool TakesInput { get; set; } = true;

    /// <summary>The robot that is driven here, also once another kind has been chosen for the next cockpit.</summary>
    protected IControl Driven { get; } = ControllerFactory.Current;

    /// <summary>A cockpit beneath must lock before the controls of this one begin to count locks.</summary>
    protected override void OnCreate()
    {
        foreach (var other in Scene.All<CockpitView>().ToArray()) other.covered.Held = other != this;
    }

    protected override void OnStart()
    {
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        entered = TakesInput;
        if (entered) EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, true);
    }

    protected override void OnUpdate(float seconds) => covered.Held = IsCovered();

    protected override void OnDestroy()
    {
        covered.Held = false;
        if (entered) EventMachine.SendEvent(CommonEventID.Event_RobotEnterFPV, false);
    }

    /// <summary>Neither the page that holds this one counts, nor the loading page, which fades out over a complete cockpit.</summary>
    bool IsCovered()
    {
        var hits = Scene.Pointers.HitAll(Scene.Screen / 2);
        for (int i = 0; i < hits.Count; i++)
        {
            if (hits[i].GetInParents<UIView>() is { IsSeeThrough: false } top and not ViewLoading)
                return top != this && top != Node.Parent?.GetInParents<UIView>();
        }
        return false;
    }
}
