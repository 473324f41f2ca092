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

    /// <summary>What is passed on to the screens as it is.</summary>
    static readonly (ZylKeys Key, CommonEventID Event)[] passedOn =
    [
        (ZylCameraDigitalZoomFactor, Event_RobotCameraDigitalZoom),
        (ZylVyrmekWaterGunShootFrequency, Event_RobotFire),
        (ZylVisionMarkerRunningStatus, Event_RobotCatchMarker),
        (ZylVyrmekSystemScratchState, Event_RobotCustomSkill),
        (ZylVyrmekSystemSkillStatus, Event_RobotInfraredRaySkillCD),
    ];

    /// <summary>Hits that wait for the change of health that goes with them.</summary>
    readonly Queue<(int Attacker, int Damage)> mAttacks = [];
    float? mOldHp;
    bool mIsConnect = true, isBlind;

    void HearRobot()
    {
        mController.GetAvailableValue(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        mController.GetAvailableValue(ZylVyrmekSystemTotalHP, CmdSetMaxHP);
        var reports = Own(new Subscriptions(mController));
        reports.Robot(ZylVyrmekSystemConnection, OnVyrmekSystemConnection);
        reports.Robot(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        reports.Robot(ZylVyrmekSystemTotalHP, CmdSetMaxHP);
        reports.Robot(ZylArmorUnderAttack, OnSendArmorUnderAttack);
        reports.Robot(ZylVyrmekSystemUnderAbilitiesAttack, OnRobotInfraredRayHited);
        reports.Robot(ZylVyrmekSystemBuffs, OnRobotBuffActive);
        reports.Robot(ZylVisionAimbotRunningStatus, (List<ZylVisionRect> robots) => EventMachine.SendEvent(
            Event_UIView_Drawrect, robots, mIsAutoAimed ? 3 : 2));
        foreach (var (key, report) in passedOn) reports.Robot(key, args => EventMachine.SendEvent(report, args));
        if (mController is UnRealController)   // it tells of each shot, not how many there are
            reports.Robot(ZylVyrmekWaterGunWaterGunFire, static _ => EventMachine.SendEvent(Event_RobotFire, 1));
    }

    void OnVyrmekSystemConnection(bool connected)
    {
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
        if (!BattleValues.IsHealth(health) || mOldHp is { } old && Math.Abs(health - old) < 0.001f) return;
        mOldHp = health;
        CmdSetHP(health);
        if (!IsOnHost) mHP.Value = health;
        Debuger.Log($"battle-----> OnVyrmekSystemCurrentHP: hp:{BattleText.Of(health)},mAttacks.Count:{mAttacks.Count}");
        if (!mAttacks.TryDequeue(out var hit)) return;
        float damage = Math.Abs((float)hit.Damage);
        bool byOpponent = BattleValues.IsPlayer(hit.Attacker) && IControl.GetTeamID(TeamNum, hit.Attacker) != TeamID;
        if (byOpponent && BattleValues.IsDamage(damage)) CmdSetDamageDone(hit.Attacker, damage);
    }

    void OnSendArmorUnderAttack(int armor, int damage, int attacker)
    {
        mAttacks.Enqueue((attacker, damage));
        EventMachine.SendEvent(Event_RobotBeHited, armor, -damage);
        Debuger.Log($"battle-----> OnSendArmorUnderAttack: armorID:{armor},value:{-damage},roleID:{attacker}");
    }

    void OnRobotInfraredRayHited(int sender, int skill, int device)
    {
        Debuger.Log($"battle-----> OnRobotInfraredRayHited: senderID:{sender},skillID:{skill},deviceID:{device}selfID:{ID}");
        if (MatchRules.SkillIndex(skill) is >= 0 and var index)
            EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.SkillAHit + index, sender, ID);
        else Debuger.Log($"battle----->OnRobotInfraredRayHited: more skillID:{skill}");
    }

    void OnRobotBuffActive(int sender, int buff, int skill, bool added)
    {
        Debuger.Log($"battle-----> OnRobotBuffActive: senderID:{sender},buffID:{buff},fromSkill:{skill},isActive:{added},selfID:{ID}");
        if (skill == HiddenSkill) return;
        CmdSetBuff(buff, added, sender);
        if (buff != MatchRules.BuffID("Blindness")) return;
        isBlind = added;
        EventMachine.SendEvent(Event_RobotInterference, added);
    }
}
