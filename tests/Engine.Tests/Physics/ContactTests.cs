/*
 * Checks which contacts are reported, how often and with what values. ContactWitness collects the
 * contacts of its own node and can run an action inside the callback. A contact is told once when
 * touching begins and again only after the two have parted. Its velocity is that of the other side
 * relative to the one being told.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>Being told of what touches what.</summary>
public class ContactTests
{
    /// <summary>
    /// The contact is stored before Then runs, so an action may read it from Seen.
    /// </summary>
    sealed class ContactWitness : Component, ICollide
    {
        public List<Contact> Seen { get; } = [];
        public Action? Then { get; set; }

        public void Collide(in Contact contact)
        {
            Seen.Add(contact);
            Then?.Invoke();
        }
    }

    readonly Arena arena = new();

    [Theory]
    [InlineData(5)]
    [InlineData(30)]
    public void A_bullet_hits_the_plate_before_the_hull_behind_it_however_fast_it_is(float speed)
    {
        var robot = new Robot(arena, default);
        // Being a child of the robot's root, the plate is measured in tenths: its back face is at
        // -1.75 - 0.07 = -1.82, or -0.182 in the world. The hull starts only 0.012 behind that.
        var plate = arena.Box("Plate", new(0, 0.8f, -1.75f), new(1.2f, 0.5f, 0.14f), robot.Root).Add<ContactWitness>();
        var hull = robot.Hull.Add<ContactWitness>();
        var shooter = arena.Box("Shooter", new(0, 0.1f, -3.2f), new(0.3f));
        Node? behind = null;
        // Behind is asked during the callback, while the contact is fresh, and must find the box
        // that the bullet came from.
        plate.Then = () => behind = arena.Scene.Physics.Behind(plate.Seen[0])?.Collider.Node;
        var bullet = arena.Ball("Bullet", new(0.01f, 0.08f, -3.01f), 0.008f);
        var body = bullet.Add<Body>();
        body.Mass = 0.01f;
        // At a speed of 30 the bullet covers 0.5 in a step, more than the robot's whole length, so
        // plain stepping could jump over it.
        body.Fast = true;
        body.Gravity = false;
        // The bullet destroys itself in its own callback, and the plate must still be told exactly
        // once.
        bullet.Add<ContactWitness>().Then = bullet.Destroy;
        // The impulse divided by the mass of 0.01 gives just the wanted speed.
        body.Push(new(0, 0, 0.01f * speed));
        arena.Run(1);

        var contact = Assert.Single(plate.Seen);
        Assert.Empty(hull.Seen);
        Assert.Equal(bullet, contact.Other.Node);
        Assert.Equal(shooter, behind);
        Assert.True(Vector3.Distance(contact.Point, new(0.01f, 0.08f, -0.182f)) < 0.002f, $"{contact.Point}");
        Assert.True(Vector3.Distance(contact.Velocity, new(0, 0, speed)) < 0.05f, $"{contact.Velocity}");
    }

    [Fact]
    public void Grinding_along_a_wall_is_one_contact()
    {
        var robot = new Robot(arena, default);
        var wall = arena.Box("Wall", new(0, 0.2f, 0.6f), new(20, 0.4f, 0.1f)).Add<ContactWitness>();
        var hull = robot.Hull.Add<ContactWitness>();
        // Steered by 60 degrees, the robot is pressed against the wall while it slides along it
        // for five seconds.
        robot.Drive(0.2f, 60, 60);
        arena.Run(5);
        Assert.True(robot.Root.WorldPosition.X > 2);
        Assert.Equal(wall.Node, Assert.Single(hull.Seen).Other.Node);
        // Both sides get the same contact, each with the velocity seen from its own side, so the
        // signs are opposite.
        Assert.Equal(-hull.Seen[0].Velocity, Assert.Single(wall.Seen).Velocity);
        Assert.True(hull.Seen[0].Velocity.Z < -0.3f);

        // Once it has left, the next touch counts again.
        robot.Drive(0.2f, 180, 180);
        arena.Run(1);
        robot.Drive(0.2f, 0, 0);
        arena.Run(2);
        Assert.Equal(2, hull.Seen.Count);
    }

    [Fact]
    public void A_trigger_reports_what_passes_and_lets_it_through()
    {
        var gate = arena.Box("Gate", new(0, 1, 0), new(1));
        gate.Get<BoxCollider>()!.Trigger = true;
        var witness = gate.Add<ContactWitness>();
        var box = arena.Box("Box", new(0, 2, 0), new(0.2f));
        box.Add<Body>();
        arena.Run(0.6f);
        // Free fall for 0.6 seconds is 9.81 * 0.36 / 2, so the gate has not slowed the box.
        Assert.Equal(2 - 9.81f * 0.18f, box.WorldPosition.Y, 0.06f);
        arena.Run(1);
        Assert.Equal(0.1f, box.WorldPosition.Y, 0.002f);
        Assert.Equal(box, Assert.Single(witness.Seen).Other.Node);
    }
}
