using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Play;

/// <summary>Passes on to page and cockpit what the robot reports in a game.</summary>
sealed class RobotReports(IControl control, Subscriptions subscriptions)
{
    int mLive = 1200, mMaxLive = 1200;

    int Live
    {
        get => mLive;
        set => TellHealth(mLive = Math.Min(value, MaxLive), MaxLive);
    }

    int MaxLive
    {
        get => mMaxLive;
        set => TellHealth(Live, mMaxLive = value);
    }

    public void Begin()
    {
        subscriptions.PassOn(control,
            (ZylArmorUnderAttack, Event_RobotBeHited), (ZylVisionLaserPosition, Event_RobotLaserPosition),
            (ZylVyrmekClawConnection, Event_RobotClawConnect),
            (ZylVisionMarkerRunningStatus, Event_UIView_MarkerDebugrect), (ZylVisionMarkerRunningStatus, Event_UIView_DrawMarkerRect));
        subscriptions.Robot(ZylVyrmekSystemUnderAbilitiesAttack,
            static args => EventMachine.SendEvent(Event_RobotInfraredRayHited, args[0], args[1], (int)args[2]!));
        subscriptions.Robot(ZylVyrmekSystemBuffs, OnRobotBuffActive);
        subscriptions.Robot(ZylVyrmekSystemTotalHP, OnTotalHP);
        subscriptions.Robot(ZylVyrmekSystemCurrentHP, OnCurrentHP);
    }

    static void OnRobotBuffActive(int sender, int buff, int skill, bool added)
    {
        Debuger.LogWarning($"single -----> OnRobotBuffActive: senderID:{sender},buffID:{buff},fromSkill:{skill},isActive:{added}");
        EventMachine.SendEvent(SPEventID.Event_RobotBuff, buff, added, sender);
    }

    void OnTotalHP(float total) => MaxLive = (int)total;

    void OnCurrentHP(float health)
    {
        Live = (int)health;
        Debuger.Log($"设置血量:{Live}");
    }

    static void TellHealth(float now, float most) => EventMachine.SendEvent(Event_RobotHPChange, now, most);
}
