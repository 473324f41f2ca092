namespace Wheelhouse.Battle;

/// <summary>A line of the Arena's running ranking. Names and order of the values are those of its <see cref="TaggedFieldText"/>.</summary>
public sealed record ArenaRank(int ID, int TeamID, int Rank, int ColorID, string Name, int Score);
