namespace Wheelhouse.Battle;

/// <summary>What a player has achieved in an Arena match.</summary>
public readonly record struct ArenaScore(int Kills, int Deaths, float Damage)
{
    /// <summary>The player's points. Damage counts in whole hundreds.</summary>
    public int Points(BattleParamEntity weights) =>
        weights.KillScore * Kills + weights.HitScore * ((int)Damage / 100) + weights.DeadScore * Deaths;

    /// <summary>The better player has the greater key: more points, then more knock-outs, fewer deaths, more damage.</summary>
    public (int, int, int, float) RankKey(BattleParamEntity weights) => (Points(weights), Kills, -Deaths, Damage);
}
