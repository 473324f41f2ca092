namespace Wheelhouse.Battle;

/// <summary>One player's result of a Team match. Names and order of the values are those of its <see cref="TaggedFieldText"/>.</summary>
public sealed record TeamResult(
    int ID, int TeamID, float HP, float DamageDone, string Name, int AvatarID, int KillCount, int DeadCount, int HoldCount)
{
    /// <summary>The first with the highest score; the first of all when no score is above 0.</summary>
    public static TeamResult? Best(IEnumerable<TeamResult> players) => players.MaxBy(static player =>
        Math.Max(0, player.DamageDone + (player.HoldCount * 20 + player.KillCount * 1000 - player.DeadCount * 200)));
}
