namespace Wheelhouse.Play;

/// <summary>A level of the shooting game. Each stage has one marker more in a set, each of its three steps less time for it.</summary>
/// <param name="_levelID">The stage in its tens, the step in its units.</param>
/// <param name="_time">Seconds for each set.</param>
/// <param name="_markerNum">Markers in each set.</param>
public readonly record struct Level(int _levelID, float _time, int _markerNum)
{
    public static readonly IReadOnlyList<Level> _Levels =
    [
        new(11, 10, 1), new(12, 7, 1), new(13, 4, 1),
        new(21, 10, 2), new(22, 7, 2), new(23, 4, 2),
        new(31, 10, 3), new(32, 8, 3), new(33, 5, 3),
        new(41, 13, 4), new(42, 10, 4), new(43, 7, 4),
        new(51, 14, 5), new(52, 11, 5), new(53, 8, 5),
    ];

    public int Stage => _levelID / 10;
    public int Step => _levelID % 10;

    public bool EndsStage => Step == 3;
}
