/*
 * Forwards robot reports to the event bus, some unchanged and some with their arguments
 * rearranged, and keeps the last health and maximum so that each health event carries both. Begin
 * registers everything with the subscriptions it was given, whose owner ends them.
 */
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Play;

/// <summary>Passes on to page and cockpit what the robot reports while somebody plays alone.</summary>
sealed class RobotReports(Subscriptions subscriptions)
{
    int mLive = 1200, mMaxLive = 1200;

    public void Begin()
    {
        subscriptions.PassOn(
            (ZylArmorUnderAttack, Event_RobotBeHited), (ZylVisionLaserPosition, Event_RobotLaserPosition),
            (ZylVyrmekClawConnection, Event_RobotClawConnect),
            (ZylVisionMarkerRunningStatus, Event_UIView_MarkerDebugrect), (ZylVisionMarkerRunningStatus, Event_UIView_DrawMarkerRect));
        // The third argument is unboxed, so it has to arrive as an int.
        subscriptions.Robot(ZylVyrmekSystemUnderAbilitiesAttack,
            static args => EventMachine.SendEvent(Event_RobotInfraredRayHited, args[0], args[1], (int)args[2]!));
        subscriptions.Robot(ZylVyrmekSystemBuffs, OnRobotBuffActive);
        subscriptions.Robot(ZylVyrmekSystemTotalHP, OnTotalHP);
        subscriptions.Robot(ZylVyrmekSystemCurrentHP, OnCurrentHP);
    }

    /// <summary>
    /// The event has another order than the report: buff, added, sender. The skill goes to the log
    /// alone.
    /// </summary>
    static void OnRobotBuffActive(int sender, int buff, int skill, bool added)
    {
        Debuger.LogWarning($"single -----> OnRobotBuffActive: senderID:{sender},buffID:{buff},fromSkill:{skill},isActive:{added}");
        EventMachine.SendEvent(SPEventID.Event_RobotBuff, buff, added, sender);
    }

    void OnTotalHP(float total)
    {
        mMaxLive = (int)total;
        TellHealth();
    }

    void OnCurrentHP(float health)
    {
        // Cuts off fractions, so 0.6 becomes 0, which the page takes for dead. With a maximum of
        // 500, a report of 600 counts as 500.
        mLive = Math.Min((int)health, mMaxLive);
        TellHealth();
        Debuger.Log($"设置血量:{mLive}");
    }

    void TellHealth() => EventMachine.SendEvent(Event_RobotHPChange, (float)mLive, (float)mMaxLive);
}
