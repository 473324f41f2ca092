using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The multiplayer rules that robots judge by, as seats write them and referees and players read them. Nothing is saved.</summary>
public static class MatchRules
{
    internal const string Root = "MultiPlayerConfigurationData";
    const string Judge = "JudgeConfiguration", Skills = "SkillConfiguration";

    /// <summary>The random skills in the order of the notices A to D.</summary>
    static readonly string[] randomSkills = ["Vertigo", "Blindness", "SpeedUp", "Invincible"];

    /// <summary>All rules as the robot takes them.</summary>
    public static string Table => ConfigurationManager.GetConfigurationTable(ConfigurationType.MultiPlayer);

    public static int Get(string rule) => ConfigurationManager.JudgeRule(ConfigurationType.MultiPlayer, rule).GetValue<int>();
    public static void Set(string rule, int value) => ConfigurationManager.JudgeRule(ConfigurationType.MultiPlayer, rule).Value = value;
    public static int SkillID(string skill) => ConfigurationManager.GetValue<int>(Root, Skills, skill);
    public static int BuffID(string buff) => ConfigurationManager.GetValue<int>(Root, "buffConfiguration", buff);

    /// <summary>The place of a skill among the random skills, 0 to 3 for A to D; -1 for any other skill.</summary>
    public static int SkillIndex(int skillID) => Array.FindIndex(randomSkills, skill => SkillID(skill) == skillID);

    /// <summary>Sets the rules before play: hits cost nothing and sticks are ignored.</summary>
    public static void SwitchOff()
    {
        Set("ArmorEnable", 0);
        Set("BloodCalcEnable", 0);
        Set("StickEnable", 0);
    }

    /// <summary>Sets for how many seconds each random skill acts. The player times the cool-down, not the robot.</summary>
    public static void SetSkills(float vertigo, float blindness, float speedUp, float invincible)
    {
        foreach (var (skill, seconds) in randomSkills.Zip([vertigo, blindness, speedUp, invincible]))
        {
            ConfigurationManager.SetValue(100, Root, Skills, skill, "cd");
            ConfigurationManager.SetValue((int)(seconds * 1000), Root, "buffConfiguration", skill, "cd");
        }
        ConfigurationManager.SetValue(0, Root, Skills, "CustomSkill", "cd");
    }

    /// <summary>A rule table in which a buff lasts for another time.</summary>
    public static string WithBuffTime(string table, string buff, int milliseconds)
    {
        int[] numbers = BattleText.Numbers(table) ?? [0];
        int buffs = 1 + 2 * Math.Clamp(numbers[0], 0, numbers.Length);
        for (int entry = 0, at = buffs + 1; at + 1 < numbers.Length && entry < numbers[buffs]; entry++, at += 2)
            if (numbers[at] == BuffID(buff)) numbers[at + 1] = milliseconds;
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
    public static string With(string table, IEnumerable<(string Rule, int Value)> changes)
    {
        int[] numbers = BattleText.Numbers(table) ?? [0];
        var values = changes.ToDictionary(change => ConfigurationManager.GetValue<int>(Root, Judge, change.Rule), change => change.Value);
        for (int rule = 0, at = 1; rule < numbers[0] && at + 1 < numbers.Length; rule++, at += 2)
            numbers[at + 1] = values.GetValueOrDefault(numbers[at], numbers[at + 1]);
        return BattleText.Table(numbers);
    }
}
