namespace Wheelhouse.Battle;

/// <summary>The strongholds A to D of a match. Each has a progress from -100, held by red, to 100, held by blue.</summary>
/// <param name="mask">Those that are played for: A 1, B 2, C 4, D 8.</param>
public sealed class Strongholds(int mask)
{
    public const int Count = 4, All = (1 << Count) - 1;
    public const float Full = 100, PointsPerSecond = 20;

    const int FirstMarker = (int)EMakerId.EMakerId_A;

    readonly float[] progress = new float[Count];

    /// <summary>How many strongholds are played for.</summary>
    public int mNeedHoldNum => int.PopCount(mask);

    /// <summary>Whether one team holds all that are played for.</summary>
    public bool StrongHoldAllHold => mask != 0 && Math.Max(HeldBy(Teams.Red), HeldBy(Teams.Blue)) == mNeedHoldNum;

    public static IEnumerable<int> Markers => Enumerable.Range(FirstMarker, Count);

    public static bool IsMarker(int marker) => marker is >= FirstMarker and < FirstMarker + Count;

    /// <summary>The letter of a stronghold's marker; A for any other marker.</summary>
    public static char Letter(int marker) => (char)('A' + (IsMarker(marker) ? marker - FirstMarker : 0));

    public static bool IsHeldBy(int team, float progress) => progress * Direction(team) >= Full;

    public bool IsEnabled(int marker) => IsMarker(marker) && (mask >> marker - FirstMarker & 1) != 0;

    public float ProgressOf(int marker) => IsMarker(marker) ? progress[marker - FirstMarker] : 0;

    public bool CanTake(int team, int marker) => IsEnabled(marker) && !IsHeldBy(team, ProgressOf(marker));

    public int HeldBy(int team) => progress.Count(value => IsHeldBy(team, value));

    /// <returns>The points by which it really moved.</returns>
    public float Hold(int team, int marker, float seconds)
    {
        if (!CanTake(team, marker)) return 0;
        float before = ProgressOf(marker);
        progress[marker - FirstMarker] = Math.Clamp(before + Direction(team) * seconds * PointsPerSecond, -Full, Full);
        return Math.Abs(ProgressOf(marker) - before);
    }

    static int Direction(int team) => team == Teams.Blue ? 1 : -1;
}
