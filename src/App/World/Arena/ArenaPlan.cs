using System.Numerics;
using static Wheelhouse.World.MarkerIds;

namespace Wheelhouse.World;

/// <summary>What a robot or a bead can touch.</summary>
public enum SolidShape
{
    Box,
    /// <summary>A ramp that rises toward its front.</summary>
    Ramp,
    /// <summary>A thin column on a foot.</summary>
    Post,
}

/// <summary>A body that stands in the arena, in metres and degrees.</summary>
public readonly record struct Solid(SolidShape Shape, Vector3 Center, Vector3 Size, float Turn = 0);

/// <summary>A place on the floor and where its forward axis points.</summary>
public readonly record struct Spot(string Name, float X, float Z, float Turn, float Height = 0);

/// <summary>
/// A block to hide behind or to shoot over. It is at most 0.10 m high or at least 0.30 m: one between those would stop the shots at a robot
/// that the camera, which sits above the barrel, sees behind it.
/// </summary>
public readonly record struct Cover(float X, float Z, float Width, float Height, float Depth, float Turn = 0)
{
    public bool Low => Height < 0.3f;
}

/// <summary>
/// Where everything stands in the arena: x from −4 to 4, the red end at z −6, the blue end at z 6. What stands at (x, z) also
/// stands at (−x, −z), so that no side has an advantage. Where a robot can drive in, it has room to turn.
/// </summary>
public static class ArenaPlan
{
    public const float Width = 8, Length = 12, WallHeight = 0.30f;
    public const float PlatformWidth = 1.6f, PlatformHeight = 0.16f, PlatformLength = 1.2f, RampWidth = 1.2f, RampLength = 0.9f;

    /// <summary>Edge of a marker's board; its centre is at the marker's height.</summary>
    public const float BoardSize = 0.34f;

    /// <summary>How thick a target's disc is; its post stands as far behind it.</summary>
    public const float TargetDepth = 0.04f;

    public static readonly Cover[] Covers = Twice<Cover>(
        [
            new(2.35f, 1.15f, 1.30f, 0.44f, 0.36f),
            new(-2.33f, 2.10f, 0.42f, 0.44f, 1.10f, 12),
            new(3.22f, 3.50f, 0.50f, 0.44f, 0.50f, 45),
            new(-3.78f, 1.30f, 1.30f, 0.10f, 0.32f, 90),   // too low for the camera, so it lies along the wall, off all ways
        ], cover => cover with { X = -cover.X, Z = -cover.Z });

    /// <summary>Discs to shoot at; they look back along their forward axis.</summary>
    public static readonly Spot[] Targets = Twice<Spot>(
        [new("Target1", -3.50f, 0.40f, -90, 0.48f), new("Target2", -0.90f, 4.15f, 0, 0.48f), new("Target3", 3.50f, -2.10f, 90, 0.62f)],
        target => target with { Name = $"Target{target.Name[^1] - '0' + 3}", X = -target.X, Z = -target.Z, Turn = target.Turn + 180 });

    /// <summary>The boards that usually stand there.</summary>
    public static readonly BoardSpot[] Markers =
    [
        new(Digit(1), -3.80f, -4.20f, -135, 0.50f), new(Digit(2), 3.80f, -4.20f, 135, 0.50f),
        new(Digit(3), 3.80f, 4.20f, 45, 0.50f), new(Digit(4), -3.80f, 4.20f, -45, 0.50f),
        new(Letter('A'), -1.45f, -0.30f, 0, 0.46f), new(Letter('B'), 1.45f, 0.30f, 180, 0.46f),
        new(Letter('C'), -0.75f, 5.75f, 0, 0.56f), new(Letter('D'), 0.75f, -5.75f, 180, 0.56f),
    ];

    /// <summary>Low enough to be shot at in safe mode, which holds beads back when the barrel points up by more than 10°.</summary>
    const float CourseHeight = 0.30f;

    /// <summary>
    /// The boards of a race, 1 to 9, of which a shorter one takes the first. Each is more than 3 m from the one before, from the first
    /// and from the start, and can be read from the one before over everything that stands between them.
    /// </summary>
    public static readonly BoardSpot[] Course =
    [
        Checkpoint(1, 1.45f, 0.30f, 180), Checkpoint(2, -3.80f, -2.45f, -90), Checkpoint(3, -2.50f, -5.80f, 180),
        Checkpoint(4, 1.90f, 5.80f, 0), Checkpoint(5, -3.80f, 4.10f, -90), Checkpoint(6, -0.75f, 5.80f, 0),
        Checkpoint(7, 3.80f, 2.90f, 90), Checkpoint(8, -1.55f, -0.05f, 0), Checkpoint(9, 2.80f, -5.80f, 180),
    ];

    /// <summary>Where a robot that is down gets its health back: one at each end.</summary>
    public static readonly BoardSpot[] Revivers = [new(Heart, 2.70f, 5.75f, 0, 0.42f), new(Heart, -2.70f, -5.75f, 180, 0.42f)];

    /// <summary>Where a random skill is picked up: one at each side wall.</summary>
    public static readonly BoardSpot[] RandomSkills =
        [new(QuestionMark, -3.80f, -0.60f, -90, 0.42f), new(QuestionMark, 3.80f, 0.60f, 90, 0.42f)];

    /// <summary>
    /// The start positions in the order in which they are handed out. Blue 9 to 15 are for matches of everyone against everyone, where
    /// only one player is red.
    /// </summary>
    public static readonly Spot[] Starts =
    [
        .. Enumerable.Range(0, 8).Select(i => new Spot($"StartRed{i + 1}", -3.15f + 0.9f * i, -5.3f, 0)),
        .. Enumerable.Range(0, 8).Select(i => new Spot($"StartBlue{i + 1}", 3.15f - 0.9f * i, 5.3f, 180)),
        new("StartBlue9", 0, 2.3f, 180), new("StartBlue10", 0, -2.3f, 0), new("StartBlue11", -3.4f, 3.1f, 132),
        new("StartBlue12", 3.4f, -3.1f, -48), new("StartBlue13", 3.45f, 1.9f, -119), new("StartBlue14", -3.45f, -1.9f, 61),
        new("StartBlue15", 1.6f, 4.0f, -158),
    ];

    /// <summary>Where the robot of a single player starts.</summary>
    public static readonly Spot Alone = new("StartAlone", 0.05f, -3.75f, 2);

    /// <summary>The start position of a name.</summary>
    public static Spot Find(string start) => Starts.Append(Alone).First(spot => spot.Name == start);

    /// <summary>
    /// Everything solid that never moves, but for the boards and the floor, which is flat at height 0. The walls are thicker outward than
    /// they look: a robot that is pressed in past the middle of one comes out on the far side.
    /// </summary>
    public static readonly Solid[] Solids =
    [
        Block(-4.25f, 0, 0.50f, WallHeight, Length + 1), Block(4.25f, 0, 0.50f, WallHeight, Length + 1),
        Block(0, -6.25f, Width, WallHeight, 0.50f), Block(0, 6.25f, Width, WallHeight, 0.50f),
        Block(0, 0, PlatformWidth, PlatformHeight, PlatformLength),
        Ramp(1, 180), Ramp(-1, 0),
        .. Covers.Select(cover => Block(cover.X, cover.Z, cover.Width, cover.Height, cover.Depth, cover.Turn)),
        .. Targets.Select(target => Post(target, target.Height, TargetDepth)),
    ];

    /// <summary>Whether a point lies between the walls and not below the floor.</summary>
    public static bool Contains(Vector3 point) => Math.Abs(point.X) < Width / 2 && Math.Abs(point.Z) < Length / 2 && point.Y > -0.2f;

    /// <summary>The nearest point that is so far from all walls.</summary>
    public static Vector3 Inside(Vector3 point, float margin)
    {
        var most = new Vector3(Width / 2 - margin, float.PositiveInfinity, Length / 2 - margin);
        return Vector3.Clamp(point, -most, most);
    }

    /// <summary>The post below a board.</summary>
    public static Solid PostOf(BoardSpot board) => Post(new("", board.X, board.Z, board.Turn), board.Height - BoardSize / 2);

    static BoardSpot Checkpoint(int number, float x, float z, float turn) =>
        new(Digit(number), x, z, turn, CourseHeight, IsSignposted: true);

    static Solid Block(float x, float z, float width, float height, float depth, float turn = 0) =>
        new(SolidShape.Box, new(x, height / 2, z), new(width, height, depth), turn);

    static Solid Post(Spot spot, float height, float behind = 0)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(spot.Turn));
        return new(SolidShape.Post, new(spot.X + behind * sin, height / 2, spot.Z + behind * cos), new(0.04f, height, 0.04f), spot.Turn);
    }

    static Solid Ramp(int end, float turn) =>
        new(SolidShape.Ramp, new(0, PlatformHeight / 2, end * (PlatformLength + RampLength) / 2),
            new(RampWidth, PlatformHeight, RampLength), turn);

    static T[] Twice<T>(T[] half, Func<T, T> across) => [.. half, .. half.Select(across)];
}
