/*
 * Checks the plan of the arena by geometry: its symmetry, the match between drawn ground and
 * colliders, free starts, gaps between solids, and the view from a race's start. The constructor
 * builds the arena in a scene of its own and steps it once, after which tests query the physics or
 * the plan's data. Height, OnEdge, Corners and Gap do the measuring, the latter two on the floor
 * plane, with z in the place of a Vector2's Y.
 */
using System.Numerics;
using Engine;
using Engine.Fonts;
using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace App.Tests.Control;

public class ArenaTests
{
    /// <summary>
    /// Errors that the scene reports are thrown, so that they fail the test instead of passing
    /// unseen.
    /// </summary>
    readonly Scene scene = new(new() { Fonts = new FontFolder(static _ => { }), Report = static error => throw error });
    readonly Node arena;

    public ArenaTests()
    {
        arena = scene.Root.AddChild("Arena").Add<Arena>().Node;
        scene.Step();
    }

    /// <summary>Turned by half a turn the arena is the same, so no side has an advantage.</summary>
    [Fact]
    public void Both_sides_find_the_same_arena()
    {
        foreach (var solid in ArenaPlan.Solids)
        {
            // Half a turn takes (1, 0.5, 2) to (-1, 0.5, -2). A box looks the same after it and
            // keeps its turn, while other shapes must have a partner turned by exactly 180
            // degrees.
            Assert.Contains(ArenaPlan.Solids, other => other.Shape == solid.Shape && other.Size == solid.Size
                && Vector3.Distance(other.Center, solid.Center * new Vector3(-1, 1, -1)) < 0.001f
                && (solid.Shape == SolidShape.Box ? other.Turn - solid.Turn == 0 : Math.Abs(other.Turn - solid.Turn) == 180));
        }
    }

    /// <summary>Seen from above, floor, ramps and blocks are as high as what stops a robot there.</summary>
    [Fact]
    public void What_one_sees_is_what_one_runs_into()
    {
        var ground = arena.Get<StaticMesh>("Ground").Triangles!;
        for (float x = -3.9f; x < 3.9f; x += 0.23f)
        {
            for (float z = -5.9f; z < 5.9f; z += 0.31f)
            {
                // Near a post the ray may meet the post instead of the ground, so these points are
                // left out, those around the markers' posts included.
                bool post = ArenaPlan.Solids.Concat(ArenaPlan.Markers.Select(ArenaPlan.PostOf))
                    .Where(solid => solid.Shape == SolidShape.Post)
                    .Any(solid => Vector2.Distance(new(solid.Center.X, solid.Center.Z), new(x, z)) < 0.3f);
                if (post) continue;
                // The ray falls from a height of 2, so a distance of 1.6 means 0.4 high. Where it
                // hits nothing, Value throws, and a hole in the floor fails the test too.
                float solid = 2 - scene.Physics.Ray(new(x, 2, z), -Vector3.UnitY)!.Value.Distance, drawn = Height(ground, x, z);
                Assert.True(Math.Abs(solid - drawn) < 0.01f || OnEdge(ground, x, z), $"at {x}, {z}: {solid} high, drawn {drawn}");
            }
        }
    }

    [Fact]
    public void Robots_start_on_free_floor_and_apart()
    {
        var found = new List<Collider>();
        // The sphere's lowest point is 0.01 above the start, so the floor that it stands on is not
        // found.
        foreach (var start in arena["Starts"].Children) scene.Physics.Overlap(start.WorldPosition + new Vector3(0, 0.26f, 0), 0.25f, found);
        Assert.Empty(found);
        for (int i = 0; i < ArenaPlan.Starts.Length; i++)
        {
            for (int j = 0; j < i; j++)
                Assert.True(Vector2.Distance(Place(i), Place(j)) > 0.6f);
        }

        static Vector2 Place(int start) => new(ArenaPlan.Starts[start].X, ArenaPlan.Starts[start].Z);
    }

    /// <summary>A gap is wider than a robot across its corners, or so narrow that nobody is pressed into it.</summary>
    [Fact]
    public void Where_a_robot_can_drive_in_it_can_turn()
    {
        const float Narrow = 0.25f, Wide = 0.41f;
        List<string> traps = [];
        foreach (var boards in (BoardSpot[][])
            [ArenaPlan.Markers, .. Enum.GetValues<MarkerLayout>().Select(layout => BoardLayouts.Of(layout, ArenaPlan.Course.Length))])
        {
            // Each layout is tested together with the fixed solids, because a board may form a
            // trap with a wall as well as with another board.
            Solid[] solids = [.. ArenaPlan.Solids, .. boards.Select(ArenaPlan.PostOf)];
            for (int i = 0; i < solids.Length; i++)
            {
                for (int j = 0; j < i; j++)
                {
                    float gap = Gap(Corners(solids[i]), Corners(solids[j]));
                    if (gap is > Narrow and < Wide) traps.Add($"{gap:F2} m from {solids[i].Center} to {solids[j].Center}");
                }
            }
        }
        // Comparing joined text lists all traps in one failure. Distinct is needed as pairs of
        // fixed solids recur with each layout.
        Assert.Equal("", string.Join('\n', traps.Distinct()));
    }

    /// <summary>
    /// The corners run around the shape in order, so that neighbours in the array, last and first
    /// included, span its sides; ToSides relies on that.
    /// </summary>
    static Vector2[] Corners(Solid solid)
    {
        Vector2 center = new(solid.Center.X, solid.Center.Z), half = new Vector2(solid.Size.X, solid.Size.Z) / 2;
        // A positive angle in Matrix3x2 takes x towards z here, while a turn about the upward axis
        // takes x towards -z; hence the minus.
        var turn = Matrix3x2.CreateRotation(-float.DegreesToRadians(solid.Turn), center);
        return
        [
            .. from corner in (Vector2[])[new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)]
               select Vector2.Transform(center + corner * half, turn),
        ];
    }

    /// <summary>How far two shapes on the floor are apart: from a corner of one to a side of the other.</summary>
    static float Gap(Vector2[] one, Vector2[] other) => Math.Min(ToSides(one, other), ToSides(other, one));

    /// <summary>
    /// Each corner is projected onto each side, and the clamp keeps the nearest point between the
    /// side's ends. For a side from (0, 0) to (2, 0) and the corner (3, 1) the share is 6 / 4,
    /// clamped to 1, so the distance to (2, 0) counts: 1.41.
    /// </summary>
    static float ToSides(Vector2[] corners, Vector2[] shape) => corners.Min(corner => shape.Index().Min(start =>
    {
        Vector2 side = shape[(start.Index + 1) % shape.Length] - start.Item, way = corner - start.Item;
        return Vector2.Distance(way, side * Math.Clamp(Vector2.Dot(way, side) / side.LengthSquared(), 0, 1));
    }));

    [Theory]
    [InlineData("StartBlue3"), InlineData("StartBlue4"), InlineData("StartBlue5")]
    [InlineData("StartBlue6"), InlineData("StartBlue7"), InlineData("StartBlue8")]
    public void Nothing_too_low_for_the_camera_stands_between_a_races_start_and_the_first_checkpoint(string start)
    {
        const float Radius = 0.24f, ReadingDistance = 1.1f;
        var (from, board) = (ArenaPlan.Find(start), ArenaPlan.Course[0]);
        var way = new Vector3(board.X - from.X, 0, board.Z + ReadingDistance - from.Z);
        var hit = scene.Physics.Sweep(new(from.X, Radius + 0.01f, from.Z), Radius, way, way.Length());
        // Only the first thing in the way is judged: a free way passes, and so does a box of 0.3
        // or higher.
        Assert.False(hit is { Collider: BoxCollider { Size.Y: < 0.3f } }, $"{hit}");
    }

    /// <summary>Edges of blocks stand out or are drawn in by a finger's breadth.</summary>
    static bool OnEdge(Triangles ground, float x, float z)
    {
        float here = Height(ground, x, z);
        // More than 0.01 of height over a step of 0.03 counts as an edge, so a slope steeper than
        // one in three would count as well.
        return ((ReadOnlySpan<(float X, float Z)>)[(0.03f, 0), (-0.03f, 0), (0, 0.03f), (0, -0.03f)]).ToArray()
            .Any(step => Math.Abs(Height(ground, x + step.X, z + step.Z) - here) > 0.01f);
    }

    /// <summary>
    /// Finds the highest triangle above or below the point by its shares of the corners b and c.
    /// With a (0, 0, 0), b (1, 1, 0) and c (0, 0, 1), the point x 0.25, z 0.5 has shares 0.25 and
    /// 0.5, hence the height 0.25. A point that no triangle covers yields float.MinValue.
    /// </summary>
    static float Height(Triangles triangles, float x, float z)
    {
        float highest = float.MinValue;
        for (int i = 0; i < triangles.Indices.Length; i += 3)
        {
            Vector3 a = triangles.Vertices[triangles.Indices[i]].Position, b = triangles.Vertices[triangles.Indices[i + 1]].Position;
            var c = triangles.Vertices[triangles.Indices[i + 2]].Position;
            float area = (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);
            // Upright triangles have no area from above and would divide by zero. The sign of the
            // others cancels out in the shares, so their winding does not matter.
            if (Math.Abs(area) < 1e-6f) continue;
            float toB = ((x - a.X) * (c.Z - a.Z) - (z - a.Z) * (c.X - a.X)) / area;
            float toC = ((b.X - a.X) * (z - a.Z) - (b.Z - a.Z) * (x - a.X)) / area;
            if (toB >= 0 && toC >= 0 && toB + toC <= 1) highest = Math.Max(highest, a.Y + (b.Y - a.Y) * toB + (c.Y - a.Y) * toC);
        }
        return highest;
    }
}
