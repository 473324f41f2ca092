namespace Wheelhouse.Battle;

/// <summary>One player's result of an Arena match. Names and order of the values are those of its <see cref="TaggedFieldText"/>.</summary>
public sealed record ArenaResult(
    int ID, int TeamID, int AvatarID, int ColorID, string Name, float HP, float DamageDone, int Kill, int Death, int Score, int Rank);
