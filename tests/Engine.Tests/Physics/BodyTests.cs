/*
 * Checks bodies under gravity, pushes and changes made by hand. Each test sets up boxes whose
 * resting height follows from their sizes, runs the arena for a while and compares places. Several
 * of them disturb bodies that have come to rest, since a resting body must wake when it or its
 * support changes. The last test compares two identical runs number by number.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>Things that fall, rest and are moved.</summary>
public class BodyTests
{
    readonly Arena arena = new();

    [Fact]
    public void A_box_falls_rests_and_falls_again_when_it_is_lifted_or_loses_its_ground()
    {
        // The table's top is at 0.55 and the box is 0.2 high, so the box rests at 0.65. It starts
        // 0.9 above the table and needs about 0.43 seconds, so it still falls freely at 0.25.
        var table = arena.Box("Table", new(0, 0.5f, 0), new(1, 0.1f, 1));
        var box = arena.Box("Box", new(0, 1.55f, 0), new(0.2f));
        var body = box.Add<Body>();
        arena.Run(0.25f);
        Assert.Equal(-9.81f * 0.25f, body.Velocity.Y, 0.2f);
        arena.Run(2);
        Assert.Equal(0.65f, box.WorldPosition.Y, 0.002f);
        Assert.True(arena.Scene.Physics.Resting);

        box.WorldPosition += Vector3.UnitY;
        arena.Run(0.1f);
        // Lifted to 1.65, it drops about 0.05 in a tenth of a second. The upper bound of 1.64
        // fails if the body went on sleeping in the air.
        Assert.InRange(box.WorldPosition.Y, 1.55f, 1.64f);
        arena.Run(2);
        Assert.Equal(0.65f, box.WorldPosition.Y, 0.002f);

        table.WorldPosition = new(5, 0.5f, 0);
        arena.Run(2);
        Assert.Equal(0.1f, box.WorldPosition.Y, 0.002f);
    }

    [Fact]
    public void What_is_hidden_is_not_there()
    {
        var box = arena.Box("Box", new(0, 0.1f, 0), new(0.2f));
        var body = box.Add<Body>();
        var above = arena.Box("Above", new(0, 0.5f, 0), new(0.2f));
        above.Add<Body>();
        arena.Run(1);
        // Stacked on the lower box, whose top is at 0.2, its centre is at 0.3. Once that box is
        // hidden it must sink to 0.1.
        Assert.Equal(0.3f, above.WorldPosition.Y, 0.002f);
        box.Active = false;
        arena.Run(1);
        Assert.Equal(0.1f, above.WorldPosition.Y, 0.002f);
        box.Active = true;
        box.WorldPosition = new(2, 1, 0);
        // The velocity is set before any step has run since the box came back, and must hold: 2 +
        // 1 * 0.2 = 2.2. At height 1 it touches nothing in that time.
        body.Velocity = Vector3.UnitX;
        arena.Run(0.2f);
        Assert.Equal(2.2f, box.WorldPosition.X, 0.02f);
    }

    [Fact]
    public void A_push_moves_a_free_body_by_its_mass_and_a_kinematic_one_shoves_it()
    {
        var box = arena.Box("Box", new(0, 1, 0), new(0.2f));
        var body = box.Add<Body>();
        body.Mass = 2;
        body.Gravity = false;
        body.Push(new(3, 0, 0));
        // A push is an impulse and acts at once: 3 divided by the mass of 2 is 1.5.
        Assert.Equal(1.5f, body.Velocity.X);
        arena.Run(1);
        Assert.Equal(1.5f, box.WorldPosition.X, 0.01f);

        var pusher = arena.Box("Pusher", new(0, 1, 0), new(0.5f)).Add<Body>();
        pusher.Kinematic = true;
        pusher.Velocity = new(3, 0, 0);
        arena.Run(2);
        // The pusher keeps its speed whatever it hits, so it covers 3 * 2 = 6, and it doesn't
        // fall. Its front is then at 6.25, which puts the box's centre at 6.35 or beyond.
        Assert.Equal(6, pusher.Node.WorldPosition.X, 0.01f);
        Assert.Equal(1, pusher.Node.WorldPosition.Y, 0.001f);
        Assert.True(box.WorldPosition.X > 6.3f);
    }

    [Fact]
    public void The_same_run_gives_the_same_numbers_and_leaves_no_garbage()
    {
        // Two fresh arenas must end with the same matrices as text, so a single differing digit
        // fails.
        Assert.Equal(Play(), Play());

        static string Play()
        {
            var arena = new Arena();
            var robots = Enumerable.Range(0, 4).Select(i => new Robot(arena, new(i * 0.5f - 1, 0, 0))).ToList();
            for (int i = 0; i < 20; i++) arena.Ball("Ball", new(i * 0.1f - 1, 1 + i * 0.05f, 0.03f * i), 0.05f).Add<Body>();
            for (int i = 0; i < 4; i++) robots[i].Drive(0.3f, 90 * i, 90 * i - 20);
            // Three seconds go by first, so that what the engine allocates while it warms up is
            // not counted below.
            arena.Run(3);
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 60; i++) arena.Scene.Step();
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
            return string.Join('\n', arena.Scene.Root.Children.Select(node => node.World));
        }
    }
}
