using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>
/// The rules that robots judge by, each declared once. Playing alone and matches have values of their own;
/// <see cref="ConfigurationManager"/> holds them, their defaults and their files.
/// </summary>
public sealed class GameRules(ConfigurationType game)
{
    public static readonly GameRules Alone = new(ConfigurationType.SinglePlayer), Match = new(ConfigurationType.MultiPlayer);

    /// <summary>All rules as the robot takes them.</summary>
    public string Table => ConfigurationManager.GetConfigurationTable(game);

    public GameRule<int> Mode { get; } = Judge<int>(game, "Mode");
    public GameRule<ZylGunType> Gun { get; } = Judge<ZylGunType>(game, "Gun");

    /// <summary>How long a match lasts, in milliseconds.</summary>
    public GameRule<int> Time { get; } = Judge<int>(game, "Time");

    public GameRule<int> MaxHP { get; } = Judge<int>(game, "MaxHP");

    /// <summary>What a hit costs.</summary>
    public GameRule<int> Hit { get; } = Judge<int>(game, "Hit");

    /// <summary>Only in matches: how fast robots drive. It is one of the <see cref="SpeedLevels"/>, or millimetres a second.</summary>
    public GameRule<int> MaxSpeed { get; } = Judge<int>(game, "MaxSpeed");

    /// <summary>Shots a second.</summary>
    public GameRule<int> ShootingFrequency { get; } = Judge<int>(game, "ShootingFrequency");

    /// <summary>The heat of a shot.</summary>
    public GameRule<int> OverheatIncrease { get; } = Judge<int>(game, "OverheatIncrease");

    /// <summary>The heat that goes in a second: of a blaster in use, and of one that is locked by its heat.</summary>
    public GameRule<int> OverheatCool1 { get; } = Judge<int>(game, "OverheatCool1");

    /// <inheritdoc cref="OverheatCool1"/>
    public GameRule<int> OverheatCool2 { get; } = Judge<int>(game, "OverheatCool2");

    /// <summary>Whether infrared hits count.</summary>
    public GameRule<bool> IrEnable { get; } = Judge<bool>(game, "IrEnable");

    /// <summary>Whether the armour's hits count.</summary>
    public GameRule<bool> ArmorEnable { get; } = Judge<bool>(game, "ArmorEnable");

    /// <summary>Whether hits cost health.</summary>
    public GameRule<bool> BloodCalcEnable { get; } = Judge<bool>(game, "BloodCalcEnable");

    /// <summary>Whether the robot heeds the sticks.</summary>
    public GameRule<bool> StickEnable { get; } = Judge<bool>(game, "StickEnable");

    public SkillRules Vertigo { get; } = new(game, "Vertigo");
    public SkillRules Blindness { get; } = new(game, "Blindness");
    public SkillRules SpeedUp { get; } = new(game, "SpeedUp");
    public SkillRules Invincible { get; } = new(game, "Invincible");

    /// <summary>The skill that is a program of the user's own.</summary>
    public SkillRules CustomSkill { get; } = new(game, "CustomSkill");

    static GameRule<T> Judge<T>(ConfigurationType game, string rule) where T : struct =>
        new(ConfigurationManager.KeyOf(game), "JudgeConfiguration", rule, "value");
}
