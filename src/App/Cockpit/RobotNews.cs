using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>Brings to the bus what a robot reports and a cockpit shows as it is, in every game.</summary>
static class RobotNews
{
    static readonly (ZylKeys Key, CommonEventID Event)[] usual =
    [
        (ZylVyrmekWaterGunShootFrequency, Event_RobotFire),
        (ZylCameraDigitalZoomFactor, Event_RobotCameraDigitalZoom),
        (ZylVyrmekSystemScratchState, Event_RobotCustomSkill),
    ];

    /// <param name="reports">Whose end ends it.</param>
    /// <param name="more">What this game passes on besides.</param>
    public static void PassOn(this Subscriptions reports, params (ZylKeys Key, CommonEventID Event)[] more)
    {
        foreach (var (key, news) in usual.Concat(more)) reports.Robot(key, args => EventMachine.SendEvent(news, args));
        if (reports.Control is UnRealController)   // it tells of each shot, not how many there are
            reports.Robot(ZylVyrmekWaterGunWaterGunFire, static _ => EventMachine.SendEvent(Event_RobotFire, 1));
    }
}
