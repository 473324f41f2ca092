namespace Wheelhouse.Battle;

/// <summary>One player's result of a race. Names and order of the values are those of its <see cref="TaggedFieldText"/>.</summary>
public sealed record RaceResult(
    int ID, int TeamID, float HP, string Name, int AvatarID, int ColorID, int FinalRank, int CurrentCheckPointTime, int CurrentCheckPointID)
{
    /// <summary>
    /// Finishers by rank, then the others by the time of their last checkpoint, then those who reached none:
    /// their time is still their place at the start.
    /// </summary>
    public int SortKey()
    {
        if (FinalRank >= 0) return FinalRank;
        return CurrentCheckPointTime > AutoNetworkManager.PlayerSlots ? CurrentCheckPointTime : int.MaxValue;
    }
}
