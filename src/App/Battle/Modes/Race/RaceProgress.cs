namespace Wheelhouse.Battle;

/// <summary>How far a player has come: checkpoints 1 to <paramref name="PerLap"/> count in their order, lap after lap.</summary>
/// <param name="PerLap">Checkpoints in a lap.</param>
/// <param name="Laps">Laps in the race.</param>
/// <param name="Passed">Checkpoints taken so far, over all laps.</param>
public readonly record struct RaceProgress(int PerLap, int Laps, int Passed = 0)
{
    /// <summary>The number of the checkpoint to take next.</summary>
    public int Expected => Passed % PerLap + 1;

    /// <summary>The lap being driven, from 1; one more than <see cref="Laps"/> at the finish.</summary>
    public int Lap => Passed / PerLap + 1;

    public bool IsFinished => Lap > Laps;

    public RaceProgress Next() => this with { Passed = Passed + 1 };
}
