namespace Wheelhouse.Lab.Store;

/// <summary>
/// The robot's slots for programs, by their numbers: none, the cockpit's custom skill, and the one its own button starts.
/// </summary>
public enum ZylScratchProjectSkillType { Normal = -1, FpvSkill = 0, ApmSkill = 10 }
