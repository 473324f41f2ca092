namespace Wheelhouse.Battle;

/// <summary>The notices that all players see. Skills A to D are vertigo, blindness, speed and invincibility.</summary>
public enum BattlePublicScreenInfoType
{
    GetSkillA, GetSkillB, GetSkillC, GetSkillD,
    SkillAHit, SkillBHit, SkillCHit, SkillDHit,
    Surpass, Kill, StrongHoldTake,

    /// <summary>Somebody is gone. Each machine tells itself.</summary>
    Left,
}
