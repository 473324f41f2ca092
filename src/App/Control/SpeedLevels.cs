namespace Wheelhouse.Control;

/// <summary>The levels of speed that every robot knows by these numbers.</summary>
public static class SpeedLevels
{
    public const int Fast = 1, Medium = 2, Slow = 3;

    /// <summary>What full sticks reach, in metres a second.</summary>
    public static float TopSpeed(long level) => level switch
    {
        Fast => 2.5f,
        Slow => 0.8f,
        _ => 1.5f,
    };
}
