using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>A player's random skill: picked up at a marker, held, launched, cooling down. Made in the player's constructor.</summary>
public sealed class RandomSkillSlot
{
    const int None = -1, RandomSkill_CheckPoint_ID = (int)EMakerId.EmakerId_RandSkill;

    /// <summary>The sound of picking up a skill.</summary>
    const string getskill = "marker";

    readonly BattlePlayer mPlayer;
    readonly int[] RandomSkill_Skill_IDs;
    readonly Synced<int> mRandomSkillID;
    readonly Action<int> CmdSetRandomSkillID;

    /// <summary>Whether a skill may be picked up: none is held and none cools down.</summary>
    bool RandomSkillIntervalFlag = true;

    /// <param name="player">Whose it is.</param>
    /// <param name="parameters">Say which skills are drawn and how long the cool-down is.</param>
    public RandomSkillSlot(BattlePlayer player, BattleParamEntity parameters)
        : this(player, LoadBattleParamFromCache(parameters), parameters.RadomSkillCd) { }

    public RandomSkillSlot(BattlePlayer player, int[] skills, float coolDown)
    {
        mPlayer = player;
        RandomSkill_Skill_IDs = skills;
        Pause = coolDown;
        mRandomSkillID = player.Sync(None, isValid: static skill => skill == None || MatchRules.SkillIndex(skill) >= 0);
        CmdSetRandomSkillID = player.Command<int>(SetRandomSkillID);
    }

    /// <summary>Seconds from launching a skill until another may be picked up.</summary>
    public float Pause { get; }

    /// <summary>On the own player: the skill that it holds, or -1.</summary>
    public int RandomSkillID
    {
        get;
        private set
        {
            field = value;
            CmdSetRandomSkillID(value);
        }
    } = None;

    /// <summary>On the own player, when it starts: from now on the user can launch what it holds.</summary>
    public void Begin() => mPlayer.Bus(EventID_SendRandomSkill, OnSendRandomSkill);

    /// <summary>Draws a skill if this is the marker for it and the slot is free.</summary>
    public void PickUpAt(ZylVisionRect marker)
    {
        if (marker.GetID() != RandomSkill_CheckPoint_ID || !RandomSkillIntervalFlag || RandomSkill_Skill_IDs.Length == 0) return;
        RandomSkillIntervalFlag = false;
        RandomSkillID = RandomSkill_Skill_IDs[mPlayer.Scene.Random.Next(RandomSkill_Skill_IDs.Length)];
        EventMachine.SendEvent(EventID_GetRandomSkillUI, marker, RandomSkillID);
        mPlayer.Scene.PlaySound(getskill);
        int index = MatchRules.SkillIndex(RandomSkillID);
        if (index >= 0) EventMachine.SendEvent(EventID_UI2PublicScreenInfo, BattlePublicScreenInfoType.GetSkillA + index, mPlayer.ID);
    }

    void OnSendRandomSkill()
    {
        int skill = RandomSkillID;
        if (skill == None) return;
        RandomSkillID = None;
        Debuger.LogWarning($"race:---->OnSendRandomSkill:skillID{skill}");
        mPlayer.mController.SendInfraredRay(skill);
        EventMachine.SendEvent(EventID_SendRandomSkillUI, skill);
        mPlayer.Run(IRandomSkillCD(skill));
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_battle_function_usage", "battle_random_skill");
    }

    void SetRandomSkillID(int skill) => mRandomSkillID.Value = skill;

    /// <summary>Tells the cockpit how far the cool-down is, and in the first report which skill it follows.</summary>
    IEnumerator<Wait> IRandomSkillCD(int launched)
    {
        // A skill drawn during the robot's own pause might be spent for nothing
        float seconds = Math.Max(Pause, MatchRules.SkillPause(mPlayer.Course.TableOfPlay, launched));
        int told = launched;
        float elapsed = 0;
        while (elapsed < seconds)
        {
            elapsed += Scene.FrameSeconds;
            EventMachine.SendEvent(EventID_RandomSKillCDUI, elapsed, seconds, told);
            told = None;
            yield return Wait.Frame;
        }
        EventMachine.SendEvent(EventID_RandomSKillCDUI, elapsed, seconds, None);
        RandomSkillIntervalFlag = true;
    }

    /// <summary>The skills that the parameters allow.</summary>
    static int[] LoadBattleParamFromCache(BattleParamEntity parameters)
    {
        (SkillRules Skill, int Enable)[] all =
        [
            (GameRules.Match.Vertigo, parameters.VertigoEnable), (GameRules.Match.Blindness, parameters.BlindnessEnable),
            (GameRules.Match.SpeedUp, parameters.SpeedUpEnable), (GameRules.Match.Invincible, parameters.InvincibleEnable),
        ];
        return [.. all.Where(static entry => entry.Enable == 1).Select(static entry => entry.Skill.ID)];
    }
}
