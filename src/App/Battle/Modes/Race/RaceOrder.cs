namespace Wheelhouse.Battle;

/// <summary>Who is ahead in a race.</summary>
public static class RaceOrder
{
    /// <summary>The player ahead has the smaller key: more checkpoints, then the earlier time at the last of them.</summary>
    public static (int, long) Key(int checkpoints, long time) => (-checkpoints, time);

    /// <summary>Who has passed whom between two orders of player ids. Moving up because somebody left is no overtake.</summary>
    public static IEnumerable<(int Player, int Passed)> Overtakes(int[] before, int[] now) =>
        from player in now
        from other in before.Take(Array.IndexOf(before, player))
        where Array.IndexOf(now, other) > Array.IndexOf(now, player)
        select (player, other);
}
