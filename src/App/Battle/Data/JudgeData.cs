namespace Wheelhouse.Battle;

/// <summary>The result of the last match in <see cref="BattleData"/>, until a result page has shown it.</summary>
public static class JudgeData
{
    const string Key = nameof(JudgeData), PlayerID = "ID";

    static readonly BattleValue<int> winner = new(Key, nameof(Winner), Teams.Draw), time = new(Key, nameof(Time), 0);

    /// <summary>The team that has won.</summary>
    public static int Winner => winner.Value;

    /// <summary>The referee's clock at the end, in a mode that shows it.</summary>
    public static int Time => time.Value;

    public static bool Exists => BattleData.Find(Key) is not null;

    /// <summary>Replaces a result that nobody has looked at.</summary>
    /// <param name="time">The referee's clock at the end.</param>
    /// <param name="results">One record for each player, with the player's "ID".</param>
    /// <param name="winner">In a mode with teams, the one that has won.</param>
    public static void Store<T>(object time, IReadOnlyList<T> results, int? winner = null) where T : class
    {
        Clear();
        if (BattleData.Write(Key, "judge", (nameof(Time), time)) is not { } node) return;
        if (winner is { } team) BattleData.Write(node, nameof(Winner), team, []);
        for (int i = 0; i < results.Count; i++)
        {
            var fields = TaggedFieldText.Fields(results[i]).ToLookup(field => field.Key == PlayerID);
            BattleData.Write(node, $"Player{i}", fields[true].Single().Value, fields[false]);
        }
    }

    /// <summary>The players' results in the order of their ids, not of their ranks; empty when there is no result.</summary>
    public static List<T> Read<T>() where T : class =>
    [
        .. (BattleData.Find(Key)?.Children ?? [])
            .Select(player => TaggedFieldText.Create<T>((key, _) => key == PlayerID ? player.Value : player.FindChild(key)?.Value))
            .OfType<T>(),
    ];

    public static void Clear() => BattleData.Delete(Key);
}
