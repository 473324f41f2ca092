using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>A player's random skill: picked up at a marker, held, launched, cooling down. Made in the player's constructor.</summary>
public sealed class RandomSkillSlot
{
    const int None = -1;

    readonly BattlePlayer player;
    readonly int[] skills;
    readonly float coolDown;
    readonly Action<int> CmdSetRandomSkillID;
    bool mayPickUp = true;

    /// <param name="player">Whose it is.</param>
    /// <param name="parameters">Say which skills are drawn and how long the cool-down is.</param>
    public RandomSkillSlot(BattlePlayer player, BattleParamEntity parameters)
        : this(player, Enabled(parameters), parameters.RadomSkillCd) { }

    public RandomSkillSlot(BattlePlayer player, int[] skills, float coolDown)
    {
        (this.player, this.skills, this.coolDown) = (player, skills, coolDown);
        var mRandomSkillID = player.Sync(None, isValid: static skill => skill == None || MatchRules.SkillIndex(skill) >= 0);
        CmdSetRandomSkillID = player.Command<int>(skill => mRandomSkillID.Value = skill);
    }

    /// <summary>On the own player: the skill that it holds, or -1.</summary>
    public int RandomSkillID { get; private set => CmdSetRandomSkillID(field = value); } = None;

    /// <summary>Draws a skill if this is the marker for it and the slot is free.</summary>
    public void PickUpAt(ZylVisionRect marker)
    {
        if (marker.GetID() != (int)EMakerId.EmakerId_RandSkill || !mayPickUp || skills.Length == 0) return;
        mayPickUp = false;
        RandomSkillID = skills[player.Scene.Random.Next(skills.Length)];
        EventMachine.SendEvent(EventID_GetRandomSkillUI, marker, RandomSkillID);
        player.Scene.PlaySound("lap");
        if (MatchRules.SkillIndex(RandomSkillID) is >= 0 and var index)
            EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.GetSkillA + index, player.ID);
    }

    public void OnSendRandomSkill()
    {
        if (RandomSkillID == None) return;
        Debuger.LogWarning($"race:---->OnSendRandomSkill:skillID{RandomSkillID}");
        player.mController.SendInfraredRay(RandomSkillID);
        EventMachine.SendEvent(EventID_SendRandomSkillUI, RandomSkillID);
        player.Run(IRandomSkillCD());
        RandomSkillID = None;
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_battle_function_usage", "battle_random_skill");
    }

    IEnumerator<Wait> IRandomSkillCD()
    {
        float elapsed = 0;
        while (elapsed < coolDown)
        {
            elapsed += Scene.FrameSeconds;
            EventMachine.SendEvent(EventID_RandomSKillCDUI, elapsed, coolDown, RandomSkillID);
            yield return Wait.Frame;
        }
        EventMachine.SendEvent(EventID_RandomSKillCDUI, elapsed, coolDown, RandomSkillID);
        mayPickUp = true;
    }

    static int[] Enabled(BattleParamEntity parameters)
    {
        (string Skill, int Enable)[] all =
        [
            ("Vertigo", parameters.VertigoEnable), ("Blindness", parameters.BlindnessEnable),
            ("SpeedUp", parameters.SpeedUpEnable), ("Invincible", parameters.InvincibleEnable),
        ];
        return [.. all.Where(static entry => entry.Enable == 1).Select(static entry => MatchRules.SkillID(entry.Skill))];
    }
}
