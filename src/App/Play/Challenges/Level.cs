namespace Wheelhouse.Play;

/// <summary>A level of the shooting game. Each stage has one marker more in a set, each of its three steps less time for it.</summary>
public readonly record struct Level(int Stage, int Step, float Seconds)
{
    public static readonly IReadOnlyList<Level> All =
    [
        new(1, 1, 10), new(1, 2, 7), new(1, 3, 4),
        new(2, 1, 10), new(2, 2, 7), new(2, 3, 4),
        new(3, 1, 10), new(3, 2, 8), new(3, 3, 5),
        new(4, 1, 13), new(4, 2, 10), new(4, 3, 7),
        new(5, 1, 14), new(5, 2, 11), new(5, 3, 8),
    ];

    public int Markers => Stage;

    public bool EndsStage => Step == 3;
}
