using System.Numerics;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>How much room there is at each place of the floor, and the best way from one place to another (A* on a grid).</summary>
sealed class FloorMap
{
    const float Cell = 0.1f;
    const int Columns = (int)(ArenaPlan.Width / Cell), Rows = (int)(ArenaPlan.Length / Cell);

    /// <summary>Metres from the nearest obstacle: below the first a way is hardly passable, from the second on it is free.</summary>
    const float Tight = 0.3f, Roomy = 0.5f;

    /// <summary>The radius that a person or the robot takes up.</summary>
    const float BodyRadius = 0.35f;

    /// <summary>Posts count as wide as the disc or board that they carry.</summary>
    static readonly Vector2 postSize = new(0.4f, 0.2f);

    readonly (Vector2 Center, Vector2 Forward, Vector2 HalfSize)[] obstacles;
    readonly float[] clearances = new float[Columns * Rows], costs = new float[Columns * Rows];
    readonly int[] nextCells = new int[Columns * Rows];
    readonly PriorityQueue<int, float> open = new();

    public FloorMap(IReadOnlyList<BoardSpot> boards)
    {
        Boards = boards;
        obstacles =
        [
            .. ArenaPlan.Solids.Concat(boards.Select(ArenaPlan.PostOf)).Select(solid => (solid.Center.OnFloor(),
                Floor.Direction(solid.Turn), (solid.Shape == SolidShape.Post ? postSize : solid.Size.OnFloor()) / 2)),
        ];
        for (int cell = 0; cell < clearances.Length; cell++) clearances[cell] = Clearance(Center(cell));
    }

    public IReadOnlyList<BoardSpot> Boards { get; }

    /// <summary>Metres to the nearest obstacle; 0 inside one.</summary>
    public float Clearance(Vector2 place)
    {
        float least = float.MaxValue;
        foreach (var (center, forward, halfSize) in obstacles)
        {
            var local = new Vector2(Vector2.Dot(place - center, Floor.RightOf(forward)), Vector2.Dot(place - center, forward));
            least = Math.Min(least, Vector2.Max(Vector2.Abs(local) - halfSize, Vector2.Zero).Length());
        }
        return least;
    }

    /// <summary>Whether going this way brings something of this radius up against an obstacle.</summary>
    public bool Blocks(Vector2 from, Vector2 way, float radius) => Clearance(from + way * Cell) < Math.Min(radius, Clearance(from));

    /// <summary>Obstacles only cost dearly, so there is a way from everywhere, also from a corner or from the platform.</summary>
    /// <param name="avoid">Where others stand.</param>
    public void FindWay(Vector2 from, Vector2 to, ReadOnlySpan<Vector2> avoid, Footpath path)
    {
        // Searched backward, so that the way can be read off from its start
        int start = CellAt(from), goal = CellAt(to);
        Array.Fill(costs, float.MaxValue);
        costs[goal] = 0;
        open.Clear();
        for (int cell = goal; cell != start; cell = open.Dequeue()) Expand(cell, from, avoid);

        path.Clear();
        path.Add(from);
        for (int cell = start; cell != goal;)
        {
            cell = nextCells[cell];
            path.Add(Center(cell));
        }
        path.Smooth();
    }

    void Expand(int cell, Vector2 start, ReadOnlySpan<Vector2> avoid)
    {
        var (row, column) = Math.DivRem(cell, Columns);
        for (int z = Math.Max(0, row - 1); z <= Math.Min(Rows - 1, row + 1); z++)
        {
            for (int x = Math.Max(0, column - 1); x <= Math.Min(Columns - 1, column + 1); x++)
            {
                int neighbour = z * Columns + x;
                float cost = costs[cell] + Vector2.Distance(Center(cell), Center(neighbour)) * Penalty(neighbour, avoid);
                if (cost >= costs[neighbour]) continue;
                costs[neighbour] = cost;
                nextCells[neighbour] = cell;
                open.Enqueue(neighbour, cost + Vector2.Distance(Center(neighbour), start));
            }
        }
    }

    float Penalty(int cell, ReadOnlySpan<Vector2> avoid)
    {
        float room = clearances[cell];
        foreach (var other in avoid) room = Math.Min(room, Vector2.Distance(Center(cell), other) - BodyRadius);
        return 1 + 20 * Math.Max(0, Roomy - room) + 1000 * Math.Max(0, Tight - room);
    }

    static Vector2 Center(int cell) => new Vector2(cell % Columns - Columns / 2 + 0.5f, cell / Columns - Rows / 2 + 0.5f) * Cell;

    static int CellAt(Vector2 place) =>
        Math.Clamp((int)(place.Y / Cell + Rows / 2), 0, Rows - 1) * Columns
        + Math.Clamp((int)(place.X / Cell + Columns / 2), 0, Columns - 1);
}
