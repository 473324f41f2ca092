using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The single player's rules that games change. Assigning the gun or the heat sends all rules to the robot.</summary>
static class Rules
{
    public static int Gun { get => Get(nameof(Gun)); set => Set(nameof(Gun), value); }
    public static int OverheatIncrease { get => Get(nameof(OverheatIncrease)); set => Set(nameof(OverheatIncrease), value); }
    public static int ArmorEnable { get => Get(nameof(ArmorEnable)); set => Set(nameof(ArmorEnable), value); }
    public static int BloodCalcEnable { get => Get(nameof(BloodCalcEnable)); set => Set(nameof(BloodCalcEnable), value); }

    public static BaseData Node(string rule) => ConfigurationManager.JudgeRule(ConfigurationType.SinglePlayer, rule);

    static int Get(string rule) => Node(rule).GetValue<int>();

    static void Set(string rule, int value) => Node(rule).Value = value;
}
