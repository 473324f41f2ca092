using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>What the values that machines exchange may be. Where -1 is allowed, it means "not known yet".</summary>
public static class BattleValues
{
    /// <summary>Far above any health that a room can set, and far enough below where sums overflow.</summary>
    const float MostHealth = 100_000;

    public static bool IsPlayer(int id) => id is >= 0 and < AutoNetworkManager.PlayerSlots;
    public static bool IsPlayerOrNone(int id) => id == -1 || IsPlayer(id);
    public static bool IsTeamCount(int count) => count is >= -1 and <= AutoNetworkManager.PlayerSlots;
    public static bool IsName(string name) => name == BattleText.SafeName(name);
    public static bool IsAvatar(int avatar) => avatar is >= -1 and <= byte.MaxValue;
    public static bool IsColor(int color) => color >= 0 && color < GlobeValue.CommonRobotColors.Length;
    public static bool IsHealth(float health) => Math.Abs(health) <= MostHealth;
    public static bool IsDamage(float damage) => damage is >= 0 and <= MostHealth;
}
