/*
 * Checks rays, swept balls and overlaps against boxes and balls whose distances can be worked out
 * by hand. Things are placed along the Z axis or just beside it, so that a small change in origin,
 * length, radius or layer decides between a hit and a miss.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>Looking for what lies where.</summary>
public class CastTests
{
    readonly Arena arena = new();

    [Fact]
    public void A_ray_finds_the_nearest_but_not_what_it_starts_in()
    {
        arena.Box("Near", new(0, 1, 2), new(1));
        arena.Box("Gate", new(0, 1, 1), new(1)).Get<BoxCollider>()!.Trigger = true;
        arena.Ball("Far", new(0, 1, 500), 1).Layer = "Target";

        // Near begins at 2 - 0.5 = 1.5. Gate begins at 0.5 but is a trigger, which a ray passes.
        Assert.Equal(("Near", 1.5f), Ray(new(0, 1, 0)));
        // This ray starts at Near's centre and so ignores it. Far's front is at 499, which is 497
        // away.
        Assert.Equal(("Far", 497), Ray(new(0, 1, 2)));
        Assert.Equal(("Far", 499), Ray(new(0, 1, 0), "Target"));
        // The length of 1.4 ends just short of Near's face at 1.5.
        Assert.Null(arena.Scene.Physics.Ray(new(0, 1, 0), Vector3.UnitZ, 1.4f));
        Assert.Null(arena.Scene.Physics.Ray(new(0, 1, 0), Vector3.UnitY));
        // The direction need not have length 1; the normal still has, and it points back against
        // the ray.
        Assert.Equal(-Vector3.UnitZ, arena.Scene.Physics.Ray(new(0, 1, 0), Vector3.UnitZ * 7)?.Normal);
    }

    (string, float)? Ray(Vector3 origin, string? layer = null) =>
        arena.Scene.Physics.Ray(origin, Vector3.UnitZ, layer: layer) is { } hit
            ? (hit.Collider.Node.Name, MathF.Round(hit.Distance, 3)) : null;

    [Fact]
    public void A_swept_ball_hits_what_a_ray_would_miss()
    {
        arena.Box("Post", new(0.15f, 1, 3), new(0.04f, 2, 0.04f));
        Assert.Null(arena.Scene.Physics.Ray(new(0, 0.2f, 0), Vector3.UnitZ, 10));
        // The floor, which it touches from the start, doesn't count.
        var hit = arena.Scene.Physics.Sweep(new(0, 0.2f, 0), 0.2f, Vector3.UnitZ, 10);
        Assert.Equal("Post", hit?.Collider.Node.Name);
        // The post's near edge is at 0.15 - 0.02 = 0.13 from the ball's path, within a radius of
        // 0.2 but beyond the 0.1 tried last.
        Assert.Equal(0.13f, hit!.Value.Point.X, 0.001f);
        // The ball would touch the post after about 2.83, so 2.5 is too short.
        Assert.Null(arena.Scene.Physics.Sweep(new(0, 0.2f, 0), 0.2f, Vector3.UnitZ, 2.5f));
        Assert.Null(arena.Scene.Physics.Sweep(new(0, 0.2f, 0), 0.1f, Vector3.UnitZ, 10));
    }

    [Fact]
    public void A_ball_finds_each_collider_in_reach_once()
    {
        var robot = new Robot(arena, new(0, 0, 1));
        // The nearest corner, at (1, 1, 1), is about 1.68 from the ball's centre, so it is out of
        // reach, though the boxes drawn around both shapes overlap.
        arena.Box("Corner", new(1.2f, 1.2f, 1.2f), new(0.4f));
        var found = new List<Collider>();
        arena.Scene.Physics.Overlap(new(0, 0.1f, 0), 1.5f, found);
        Assert.Equal(["Floor", "House", "Hull"], found.Select(collider => collider.Node.Name).Order());
        Assert.Contains(robot.Body, found.Select(collider => collider.Body));
    }
}
