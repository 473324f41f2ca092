using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>What the rules say about a robot's skill and about its effect on the robot that it meets, the buff.</summary>
public sealed class SkillRules(ConfigurationType game, string skill)
{
    /// <summary>How long the robot refuses the skill after launching it, in milliseconds.</summary>
    public GameRule<int> Pause { get; } = new(ConfigurationManager.KeyOf(game), "SkillConfiguration", skill, "cd");

    /// <summary>How long the effect lasts, in milliseconds.</summary>
    public GameRule<int> Duration { get; } = new(ConfigurationManager.KeyOf(game), "buffConfiguration", skill, "cd");

    public int ID => Pause.ID;
    public int BuffID => Duration.ID;
}
