using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The rules for playing alone that the settings change. Bumps count only with both beads and the health bar.</summary>
static class SinglePlayerRules
{
    public static bool FiresBeads
    {
        get => Get("Gun") == (int)ZylGunType.WaterGun;
        set
        {
            if (!value || HasHealthBar) Set("ArmorEnable", value ? 1 : 0);
            Set("Gun", (int)(value ? ZylGunType.WaterGun : ZylGunType.Infrared));
        }
    }

    public static bool HasHealthBar
    {
        get => Get("BloodCalcEnable") == 1;
        set
        {
            if (!value || FiresBeads) Set("ArmorEnable", value ? 1 : 0);
            Set("BloodCalcEnable", value ? 1 : 0);
        }
    }

    static int Get(string rule) => ConfigurationManager.JudgeRule(ConfigurationType.SinglePlayer, rule).GetValue<int>();

    static void Set(string rule, int value) => ConfigurationManager.JudgeRule(ConfigurationType.SinglePlayer, rule).Value = value;
}
