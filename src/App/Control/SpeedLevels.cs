namespace Wheelhouse.Control;

/// <summary>The levels of speed that every robot knows by these numbers.</summary>
public static class SpeedLevels
{
    public const int Fast = 1, Medium = 2, Slow = 3;

    /// <summary>The level whose speeds the user sets.</summary>
    public const int Custom = 4;

    /// <summary>The level that a battle room means, which counts from 0 for slow to 2 for fast.</summary>
    public static int OfRoom(int speed) => Slow - speed;

    /// <summary>What full sticks reach, in metres a second.</summary>
    public static float TopSpeed(long level) => level switch
    {
        Fast => 2.5f,
        Slow => 0.8f,
        _ => 1.5f,
    };
}
