using Wheelhouse.Control;

namespace Wheelhouse.Battle;

/// <summary>
/// What battles do with <see cref="GameRules.Match"/>, which seats write and referees and players read. Nothing is saved.
/// </summary>
public static class MatchRules
{
    /// <summary>The random skills in the order of the notices A to D.</summary>
    static readonly SkillRules[] randomSkills =
        [GameRules.Match.Vertigo, GameRules.Match.Blindness, GameRules.Match.SpeedUp, GameRules.Match.Invincible];

    /// <summary>The place of a skill among the random skills, 0 to 3 for A to D; -1 for any other skill.</summary>
    public static int SkillIndex(int skillID) => Array.FindIndex(randomSkills, skill => skill.ID == skillID);

    /// <summary>Sets the rules before play: hits cost nothing and sticks are ignored.</summary>
    public static void SwitchOff()
    {
        GameRules.Match.ArmorEnable.Value = false;
        GameRules.Match.BloodCalcEnable.Value = false;
        GameRules.Match.StickEnable.Value = false;
    }

    /// <summary>Sets for how many seconds each random skill acts. The player times the cool-down, not the robot.</summary>
    public static void SetSkills(float vertigo, float blindness, float speedUp, float invincible)
    {
        foreach (var (skill, seconds) in randomSkills.Zip([vertigo, blindness, speedUp, invincible]))
        {
            skill.Pause.Value = 100;
            skill.Duration.Value = (int)(seconds * 1000);
        }
        GameRules.Match.CustomSkill.Pause.Value = 0;
    }

    /// <summary>A rule table in which a skill acts for another time.</summary>
    public static string WithBuffTime(string table, SkillRules skill, int milliseconds)
    {
        int[] numbers = BattleText.Numbers(table) ?? [0];
        int buffs = 1 + 2 * Math.Clamp(numbers[0], 0, numbers.Length);
        for (int entry = 0, at = buffs + 1; at + 1 < numbers.Length && entry < numbers[buffs]; entry++, at += 2)
            if (numbers[at] == skill.BuffID) numbers[at + 1] = milliseconds;
        return BattleText.Table(numbers);
    }

    /// <summary>The seconds for which a robot with this rule table refuses a skill after launching it.</summary>
    public static float SkillPause(string table, int skillID)
    {
        int[] numbers = BattleText.Numbers(table) ?? [0];
        int at = 0;
        for (int section = 0; section < 2 && at < numbers.Length; section++) at += 1 + 2 * Math.Clamp(numbers[at], 0, numbers.Length);
        return numbers.Skip(at + 1).Chunk(4).FirstOrDefault(skill => skill[0] == skillID) is [_, var pause, ..] ? pause / 1000f : 0;
    }

    /// <summary>A rule table in which some rules have other values.</summary>
    public static string With(string table, IEnumerable<(int Rule, int Value)> changes)
    {
        int[] numbers = BattleText.Numbers(table) ?? [0];
        var values = changes.ToDictionary(static change => change.Rule, static change => change.Value);
        for (int rule = 0, at = 1; rule < numbers[0] && at + 1 < numbers.Length; rule++, at += 2)
            numbers[at + 1] = values.GetValueOrDefault(numbers[at], numbers[at + 1]);
        return BattleText.Table(numbers);
    }
}
