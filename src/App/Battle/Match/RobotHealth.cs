using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Battle;

/// <summary>Hears the own player's robot: tells the host its health and who has hit it, and the cockpit all that shows there.</summary>
sealed class RobotHealth(BattlePlayer player)
{
    /// <summary>The source of buffs that are no part of the game.</summary>
    const int HiddenSkill = 1190;

    /// <summary>A hit: on which armour plate, what it does to the health, and by which player.</summary>
    readonly record struct Attack(int mArmorID, int mValue, int mRoleID);

    /// <summary>Hits that wait for the change of health that goes with them.</summary>
    readonly Queue<Attack> mAttacks = [];
    float? mOldHp;

    /// <summary>Whether another's skill has taken the robot's sight.</summary>
    public bool IsBlind { get; private set; }

    static int mBuffIDBlindness => GameRules.Match.Blindness.BuffID;

    public void HearRobot()
    {
        var control = player.mController;
        control.GetAvailableValue(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        control.GetAvailableValue(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
        var reports = player.Own(new Subscriptions(control));
        reports.Robot(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        reports.Robot(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
        reports.Robot(ZylArmorUnderAttack, OnSendArmorUnderAttack);
        reports.Robot(ZylVyrmekSystemUnderAbilitiesAttack, OnRobotInfraredRayHited);
        reports.Robot(ZylVyrmekSystemBuffs, OnRobotBuffActive);
        reports.PassOn((ZylVisionMarkerRunningStatus, Event_RobotCatchMarker), (ZylVyrmekSystemSkillStatus, Event_RobotInfraredRaySkillCD));
    }

    /// <summary>A value that the host would refuse never leaves: the tenth costs the player its connection.</summary>
    void OnVyrmekSystemTotalHP(float health)
    {
        if (BattleValues.IsHealth(health)) player.CmdSetMaxHP(health);
    }

    /// <summary>Each change of health credits the oldest hit, whatever caused the change.</summary>
    void OnVyrmekSystemCurrentHP(float health)
    {
        if (!BattleValues.IsHealth(health) || mOldHp is { } old && Math.Abs(health - old) < 0.001f) return;
        mOldHp = health;
        player.TellHP(health);
        Debuger.Log($"battle-----> OnVyrmekSystemCurrentHP: hp:{BattleText.Of(health)},mAttacks.Count:{mAttacks.Count}");
        if (!mAttacks.TryDequeue(out var hit)) return;
        float damage = Math.Abs((float)hit.mValue);
        bool byOpponent = BattleValues.IsPlayer(hit.mRoleID) && IControl.GetTeamID(player.TeamNum, hit.mRoleID) != player.TeamID;
        if (byOpponent && BattleValues.IsDamage(damage)) player.CmdSetDamageDone(hit.mRoleID, damage);
        else if (!byOpponent && health == 0) player.ShowNotice(BattlePublicScreenInfoType.Kill, hit.mRoleID, player.ID);
    }

    void OnSendArmorUnderAttack(int armor, int damage, int attacker)
    {
        var hit = new Attack(armor, -damage, attacker);
        mAttacks.Enqueue(hit);
        EventMachine.SendEvent(Event_RobotBeHited, hit.mArmorID, hit.mValue);
        Debuger.Log($"battle-----> OnSendArmorUnderAttack: armorID:{hit.mArmorID},value:{hit.mValue},roleID:{hit.mRoleID}");
    }

    void OnRobotInfraredRayHited(int sender, int skill, int device)
    {
        Debuger.Log($"battle-----> OnRobotInfraredRayHited: senderID:{sender},skillID:{skill},deviceID:{device}selfID:{player.ID}");
        int index = MatchRules.SkillIndex(skill);
        if (index < 0) Debuger.Log($"battle----->OnRobotInfraredRayHited: more skillID:{skill}");
        else EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.SkillAHit + index, sender, player.ID);
    }

    void OnRobotBuffActive(int sender, int buff, int skill, bool added)
    {
        Debuger.Log(
            $"battle-----> OnRobotBuffActive: senderID:{sender},buffID:{buff},fromSkill:{skill},isActive:{added},selfID:{player.ID}");
        if (skill == HiddenSkill) return;
        player.CmdSetBuff(buff, added, sender);
        if (buff != mBuffIDBlindness) return;
        IsBlind = added;
        EventMachine.SendEvent(Event_RobotInterference, added);
    }
}
