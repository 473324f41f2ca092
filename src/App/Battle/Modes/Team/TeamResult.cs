namespace Wheelhouse.Battle;

/// <summary>One player's result of a Team match. Names and order of the values are those of its <see cref="TaggedFieldText"/>.</summary>
public sealed record TeamResult(
    int ID, int TeamID, float HP, float DamageDone, string Name, int AvatarID, int KillCount, int DeadCount, int HoldCount)
{
    /// <summary>The best player: the first with the highest score, or the first of all when no score is above 0.</summary>
    public static TeamResult? Best(IEnumerable<TeamResult> players) => players.MaxBy(static player => player.Score());

    /// <summary>The points for hits, strongholds and knock-outs, never below 0.</summary>
    public float Score() => Math.Max(0, DamageDone + (HoldCount * 20 + KillCount * 1000 - DeadCount * 200));
}
