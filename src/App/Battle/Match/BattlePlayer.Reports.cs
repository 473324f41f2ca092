/*
 * Takes in what the connected robot reports and turns it into events for this machine's screens or
 * commands to the host. HearRobot subscribes the handlers and is run by ConfigurationRobot after
 * the connection stands. A hit on the armour only waits in mAttacks; the next accepted change of
 * health takes it out and credits its damage. The blindness buff sets isBlind, which holds back
 * the markers that PlayerStart's handler would otherwise pass on.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>What the own player makes of its robot's reports.</summary>
public abstract partial class BattlePlayer
{
    /// <summary>The source of buffs that are no part of the game.</summary>
    const int HiddenSkill = 1190;

    /// <summary>A hit: on which armour plate, what it does to the health, and by which player.</summary>
    readonly record struct Attack(int mArmorID, int mValue, int mRoleID);

    /// <summary>Hits that wait for the change of health that goes with them.</summary>
    readonly Queue<Attack> mAttacks = [];
    /// <summary>
    /// Null until the first valid health arrives, so that one is passed on whatever its value.
    /// </summary>
    float? mOldHp;
    /// <summary>
    /// The connection counts as present from the start, because HearRobot runs only once the robot
    /// is connected; a first report of true is then no return.
    /// </summary>
    bool mIsConnect = true, isBlind;

    static int mBuffIDBlindness => MatchRules.BuffID("Blindness");

    void HearRobot()
    {
        // The present values go through the same handlers as the later reports. A health that
        // arrives by both ways is dropped the second time by the comparison with mOldHp.
        mController.GetAvailableValue(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        mController.GetAvailableValue(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
        var reports = Own(new Subscriptions(mController));
        reports.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        reports.Robot(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        reports.Robot(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
        reports.Robot(ZylArmorUnderAttack, OnSendArmorUnderAttack);
        reports.Robot(ZylVyrmekSystemUnderAbilitiesAttack, OnRobotInfraredRayHited);
        reports.Robot(ZylVyrmekSystemBuffs, OnRobotBuffActive);
        reports.Robot(ZylVisionAimbotRunningStatus, OnVisionAimbotRunningStatus);
        reports.Robot(ZylCameraDigitalZoomFactor, OnRobotCameraDigitalZoomChange);
        reports.Robot(ZylVyrmekWaterGunShootFrequency, OnGunFire);
        reports.Robot(ZylVisionMarkerRunningStatus, OnVisionMarkerRunningStatus);
        reports.Robot(ZylVyrmekSystemScratchState, OnCustomSkillStateUpdate);
        reports.Robot(ZylVyrmekSystemSkillStatus, OnSkillStatus);
        if (mController is UnRealController)   // it tells of each shot, not how many there are
            reports.Robot(ZylVyrmekWaterGunWaterGunFire, static _ => EventMachine.SendEvent(Event_RobotFire, 1));
    }

    // The screens get these as they are
    static void OnRobotCameraDigitalZoomChange(object?[] report) => EventMachine.SendEvent(Event_RobotCameraDigitalZoom, report);
    static void OnGunFire(object?[] report) => EventMachine.SendEvent(Event_RobotFire, report);
    static void OnVisionMarkerRunningStatus(object?[] report) => EventMachine.SendEvent(Event_RobotCatchMarker, report);
    static void OnCustomSkillStateUpdate(object?[] report) => EventMachine.SendEvent(Event_RobotCustomSkill, report);
    static void OnSkillStatus(object?[] report) => EventMachine.SendEvent(Event_RobotInfraredRaySkillCD, report);

    void OnVisionAimbotRunningStatus(List<ZylVisionRect> robots) =>
        EventMachine.SendEvent(Event_UIView_Drawrect, robots, mIsAutoAimed ? 3 : 2);

    void OnVyrmekSystemTotalHP(float health) => CmdSetMaxHP(health);

    void OnVyrmekSystemConnection(bool connected)
    {
        // Only a return after a loss gets in here, that is true, false, true. Detection is then
        // switched on again, and the rules of play are sent if the start animation has ended;
        // before that, OnStartAnimEnd sends them.
        if (connected && !mIsConnect)
        {
            EventMachine.SendEvent(EventID_MarkerEnable, true, null);
            if (isStart) SendRulesOfPlay();
        }
        mIsConnect = connected;
        Debuger.Log($"battle-----> OnVyrmekSystemConnection: mIsConnect:{connected}");
    }

    /// <summary>Each change of health credits the oldest hit, whatever caused the change.</summary>
    void OnVyrmekSystemCurrentHP(float health)
    {
        // An invalid or practically unchanged health ends here without using up a waiting hit:
        // after 100, a report of 100.0005 is ignored.
        if (!BattleValues.IsHealth(health) || mOldHp is { } old && Math.Abs(health - old) < 0.001f) return;
        mOldHp = health;
        CmdSetHP(health);
        // On the host the command sets mHP itself; a guest sets its own copy now instead of
        // waiting for the host.
        if (!IsOnHost) mHP.Value = health;
        Debuger.Log($"battle-----> OnVyrmekSystemCurrentHP: hp:{BattleText.Of(health)},mAttacks.Count:{mAttacks.Count}");
        // With no hit waiting, as after healing, the health is passed on and nobody is credited.
        if (!mAttacks.TryDequeue(out var hit)) return;
        // The queue holds hits as negative changes, so a stored -10 counts as 10 damage.
        float damage = Math.Abs((float)hit.mValue);
        // The role is checked before its team is worked out. A hit from the own team has already
        // left the queue but earns no credit.
        bool byOpponent = BattleValues.IsPlayer(hit.mRoleID) && IControl.GetTeamID(TeamNum, hit.mRoleID) != TeamID;
        if (byOpponent && BattleValues.IsDamage(damage)) CmdSetDamageDone(hit.mRoleID, damage);
    }

    void OnSendArmorUnderAttack(int armor, int damage, int attacker)
    {
        // The sign is turned to make the damage a change of health: 10 becomes -10, and the event
        // below carries that value too.
        var hit = new Attack(armor, -damage, attacker);
        mAttacks.Enqueue(hit);
        EventMachine.SendEvent(Event_RobotBeHited, hit.mArmorID, hit.mValue);
        Debuger.Log($"battle-----> OnSendArmorUnderAttack: armorID:{hit.mArmorID},value:{hit.mValue},roleID:{hit.mRoleID}");
    }

    void OnRobotInfraredRayHited(int sender, int skill, int device)
    {
        Debuger.Log($"battle-----> OnRobotInfraredRayHited: senderID:{sender},skillID:{skill},deviceID:{device}selfID:{ID}");
        // The index is added to SkillAHit, so index 1 gives the kind right after it.
        // OnUI2PublicScreenInfo then picks the command for two players, which accepts a guest's
        // notice only if the second ID is its own.
        if (MatchRules.SkillIndex(skill) is >= 0 and var index)
            EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.SkillAHit + index, sender, ID);
        else Debuger.Log($"battle----->OnRobotInfraredRayHited: more skillID:{skill}");
    }

    void OnRobotBuffActive(int sender, int buff, int skill, bool added)
    {
        Debuger.Log($"battle-----> OnRobotBuffActive: senderID:{sender},buffID:{buff},fromSkill:{skill},isActive:{added},selfID:{ID}");
        // Leaving here keeps such a buff from the host and also from the blindness below.
        if (skill == HiddenSkill) return;
        CmdSetBuff(buff, added, sender);
        if (buff != mBuffIDBlindness) return;
        // The same report with added false ends the blindness, so markers count again.
        isBlind = added;
        EventMachine.SendEvent(Event_RobotInterference, added);
    }
}
