using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>The markers that mean something in a battle.</summary>
public enum EMakerId
{
    EMakerId_Reviver = MarkerIds.Heart,
    EMakerId_A = MarkerIds.A, EMakerId_B, EMakerId_C, EMakerId_D,
    EmakerId_RandSkill = MarkerIds.QuestionMark,
}
