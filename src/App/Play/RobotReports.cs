using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Play;

/// <summary>Passes on to page and cockpit what the robot reports in a game.</summary>
sealed class RobotReports(IControl control, Subscriptions subscriptions)
{
    /// <summary>What is passed on as it is.</summary>
    static readonly (ZylKeys Key, CommonEventID Event)[] same =
    [
        (ZylArmorUnderAttack, Event_RobotBeHited),
        (ZylVyrmekWaterGunShootFrequency, Event_RobotFire),
        (ZylVyrmekSystemUnderAbilitiesAttack, Event_RobotInfraredRayHited),
        (ZylCameraDigitalZoomFactor, Event_RobotCameraDigitalZoom),
        (ZylVisionLaserPosition, Event_RobotLaserPosition),
        (ZylVyrmekSystemScratchState, Event_RobotCustomSkill),
        (ZylVyrmekClawConnection, Event_RobotClawConnect),
        (ZylVisionMarkerRunningStatus, Event_UIView_MarkerDebugrect),
        (ZylVisionMarkerRunningStatus, Event_UIView_DrawMarkerRect),
    ];

    int live = 1200, maxLive = 1200;

    public void Begin()
    {
        foreach (var (key, report) in same) subscriptions.Robot(key, args => EventMachine.SendEvent(report, args));
        subscriptions.Robot(ZylVyrmekSystemBuffs,
            static args => EventMachine.SendEvent(SPEventID.Event_RobotBuff, args[1], args[3], args[0]));
        subscriptions.Robot(ZylVyrmekSystemTotalHP, OnTotalHP);
        subscriptions.Robot(ZylVyrmekSystemCurrentHP, OnCurrentHP);
        if (control is UnRealController)   // it tells of each shot, not how many there are
            subscriptions.Robot(ZylVyrmekWaterGunWaterGunFire, static _ => EventMachine.SendEvent(Event_RobotFire, 1));
    }

    void OnTotalHP(float total) => TellHealth(live, (int)total);

    void OnCurrentHP(float health) => TellHealth(Math.Min((int)health, maxLive), maxLive);

    void TellHealth(int now, int most)
    {
        (live, maxLive) = (now, most);
        EventMachine.SendEvent(Event_RobotHPChange, (float)live, (float)maxLive);
    }
}
