using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Settings;

/// <summary>The rules for playing alone that the settings change. Bumps count only with both beads and the health bar.</summary>
static class SinglePlayerRules
{
    public static bool FiresBeads
    {
        get => GameRules.Alone.Gun.Value == ZylGunType.WaterGun;
        set
        {
            if (!value || HasHealthBar) GameRules.Alone.ArmorEnable.Value = value;
            GameRules.Alone.Gun.Value = value ? ZylGunType.WaterGun : ZylGunType.Infrared;
        }
    }

    public static bool HasHealthBar
    {
        get => GameRules.Alone.BloodCalcEnable.Value;
        set
        {
            if (!value || FiresBeads) GameRules.Alone.ArmorEnable.Value = value;
            GameRules.Alone.BloodCalcEnable.Value = value;
        }
    }
}
