using System.Numerics;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Ways round the arena's cover, on a grid of the floor.</summary>
static class ArenaRoutes
{
    /// <summary>Metres: a cell's edge, and how far a robot's middle keeps from anything solid.</summary>
    const float Cell = 0.1f, Clearance = 0.3f;

    /// <summary>How many cells ahead a robot steers for.</summary>
    const int LookAhead = 3;

    static readonly (int X, int Z)[] neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    static readonly BoardSpot[] boards = [.. BoardLayouts.Of(Bridge.MarkerLayout.Arena), .. ArenaPlan.Course];
    static readonly Solid[] solids = [.. ArenaPlan.Solids, .. boards.Select(ArenaPlan.PostOf)];

    static readonly HashSet<(int X, int Z)> free =
    [
        .. from x in Span(ArenaPlan.Width)
           from z in Span(ArenaPlan.Length)
           where !solids.Any(solid => Covers(solid, PlaceOf((x, z)), Clearance))
           select (x, z),
    ];

    /// <summary>How many steps each cell is from the place where a board is read, for each board.</summary>
    static readonly Dictionary<BoardSpot, Lazy<Dictionary<(int, int), int>>> steps =
        boards.ToDictionary(static board => board, static board => new Lazy<Dictionary<(int, int), int>>(() => StepsTo(Viewpoint(board))));

    /// <summary>The point to steer for on the way to where a board can be read.</summary>
    public static Vector2 Next(Vector2 from, BoardSpot board)
    {
        var left = steps[board].Value;
        var cell = ((int)MathF.Round(from.X / Cell), (int)MathF.Round(from.Y / Cell));
        if (!left.ContainsKey(cell)) cell = left.Keys.MinBy(near => Vector2.DistanceSquared(PlaceOf(near), from));
        for (int i = 0; i < LookAhead && left[cell] > 0; i++) cell = Around(cell).MinBy(near => left.GetValueOrDefault(near, int.MaxValue));
        return PlaceOf(cell);
    }

    /// <summary>The free place nearest to one in front of the board from which nothing hides it.</summary>
    public static Vector2 Viewpoint(BoardSpot board)
    {
        const float Distance = 1.1f, Nearest = 0.9f, Furthest = 1.3f;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(board.Turn));
        var place = new Vector2(board.X, board.Z);
        return free.Select(PlaceOf).Where(from => Vector2.Distance(from, place) is > Nearest and < Furthest && IsClear(from, place))
            .MinBy(from => Vector2.Distance(from, place - Distance * new Vector2(sin, cos)));
    }

    static IEnumerable<int> Span(float metres) => Enumerable.Range(-(int)(metres / 2 / Cell), (int)(metres / Cell));

    static Vector2 PlaceOf((int X, int Z) cell) => new Vector2(cell.X, cell.Z) * Cell;

    static IEnumerable<(int, int)> Around((int X, int Z) cell) => neighbours.Select(step => (cell.X + step.X, cell.Z + step.Z));

    static bool IsClear(Vector2 from, Vector2 to) => !Enumerable.Range(0, 8).Any(tenth =>
        ArenaPlan.Solids.Any(solid => Covers(solid, Vector2.Lerp(from, to, tenth / 10f), margin: 0.18f)));

    static bool Covers(Solid solid, Vector2 point, float margin)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(solid.Turn));
        var (x, z) = (point.X - solid.Center.X, point.Y - solid.Center.Z);
        return Math.Abs(x * cos - z * sin) < solid.Size.X / 2 + margin && Math.Abs(x * sin + z * cos) < solid.Size.Z / 2 + margin;
    }

    static Dictionary<(int, int), int> StepsTo(Vector2 goal)
    {
        var last = ((int)MathF.Round(goal.X / Cell), (int)MathF.Round(goal.Y / Cell));
        Dictionary<(int, int), int> found = new() { [last] = 0 };
        for (Queue<(int, int)> open = new([last]); open.TryDequeue(out var cell);)
        {
            foreach (var near in Around(cell))
                if (free.Contains(near) && found.TryAdd(near, found[cell] + 1)) open.Enqueue(near);
        }
        return found;
    }
}
