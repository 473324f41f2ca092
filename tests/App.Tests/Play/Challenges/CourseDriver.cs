/*
 * Steers the simulated robot through the arena by mouse turns and the W key until it stands before
 * a marker board and looks at it. DriveTo has Way search a grid of floor cells for a spot with a
 * clear view, follows the returned points with TurnTo, and finally turns to the board. IsFree
 * supplies the distance test for both the route and the line of sight. Positions are flat: a
 * Vector2 holds world X and Z.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace App.Tests.Play;

/// <summary>Drives through the arena with W and the mouse, as somebody does who knows the way.</summary>
sealed class CourseDriver(Headless use, SimulatedRobot robot)
{
    const float Cell = 0.1f, Clearance = 0.36f;

    static readonly Solid[] obstacles = [.. ArenaPlan.Solids, .. ArenaPlan.Course.Select(ArenaPlan.PostOf)];

    Vector2 Place => new(robot.Node.WorldPosition.X, robot.Node.WorldPosition.Z);

    /// <summary>Stops in front of a board and looks at it.</summary>
    public void DriveTo(BoardSpot board)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(board.Turn));
        Vector2 at = new(board.X, board.Z), face = new(sin, cos);
        // A spot will do between 1.2 and 1.6 from the board and within about 45 degrees of its
        // axis, on either side of it. The line is checked from the spot to 0.8 of the way only, so
        // that the board doesn't block the view of itself.
        bool Reads(Vector2 from) => Vector2.Distance(from, at) is > 1.2f and < 1.6f and var far
            && Math.Abs(Vector2.Dot(from - at, face)) > 0.7f * far
            && Enumerable.Range(0, 17).All(step => IsFree(Vector2.Lerp(from, at, step / 20f), 0.15f));

        foreach (var point in Way(Reads))
        {
            for (int frame = 0; Vector2.Distance(Place, point) > 0.25f; frame++)
            {
                Assert.True(frame < 600, $"stuck at {Place} on the way to {point}");
                // Drives only when less than 15 degrees off; otherwise it lets go of W and turns
                // first, which keeps it from swinging wide into an obstacle.
                if (TurnTo(point) < 15) use.Scene.Input.Press(Key.W);
                else use.Scene.Input.Release(Key.W);
                use.Run();
            }
        }
        use.Scene.Input.Release(Key.W);
        for (int frame = 0; frame < 120; frame++)
        {
            TurnTo(at);
            use.Run();
        }
    }

    /// <returns>The degrees that are left to turn.</returns>
    float TurnTo(Vector2 point)
    {
        var (way, view) = (point - Place, robot.Node["Gimbal"].Forward);
        // The remainder brings the difference into -180 to 180, so the robot turns the shorter
        // way: 350 becomes -10. The value returned was measured before this frame's turn.
        float off = MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(way.X, way.Y) - MathF.Atan2(view.X, view.Z)), 360);
        use.Scene.Input.Turn(new(Math.Clamp(1.5f * off, -40, 40), 0));
        return Math.Abs(off);
    }

    /// <summary>The shortest way over free floor to a place that will do.</summary>
    IEnumerable<Vector2> Way(Func<Vector2, bool> willDo)
    {
        var start = Vector2.Round(Place / Cell);
        Dictionary<Vector2, Vector2> before = new() { [start] = start };
        Queue<Vector2> open = new([start]);
        // A breadth-first search: the first fitting cell has the fewest steps, a diagonal counting
        // as one. If no cell is left, Peek throws.
        while (!willDo(open.Peek() * Cell))
        {
            var cell = open.Dequeue();
            foreach (var step in (Vector2[])[new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)])
            {
                var next = cell + step;
                // The cells around the start are accepted without clearance, as the robot may
                // already stand closer to something than the route allows.
                bool leavesStart = Vector2.Distance(next, start) < 2;
                if (!before.ContainsKey(next) && (leavesStart || IsFree(next * Cell, Clearance)) && before.TryAdd(next, cell))
                    open.Enqueue(next);
            }
        }
        Stack<Vector2> way = [];
        // Walks back from the goal and pushes each point, so the stack hands them out from the
        // start onwards. The start itself is left out.
        for (var cell = open.Peek(); cell != start; cell = before[cell]) way.Push(cell * Cell);
        return way;
    }

    static bool IsFree(Vector2 point, float clearance) => obstacles.All(solid =>
    {
        // Turns the point into the solid's own axes and measures the distance to its rectangle,
        // which is 0 inside. For a 1 by 1 solid, a point at (0.8, 0.9) is (0.3, 0.4) outside, thus
        // 0.5 away. Height plays no part.
        var local = Vector3.Transform(new Vector3(point.X, 0, point.Y) - solid.Center, Node.Turned(0, -solid.Turn));
        return Vector2.Max(Vector2.Abs(new(local.X, local.Z)) - new Vector2(solid.Size.X, solid.Size.Z) / 2, default).Length() > clearance;
    });
}
