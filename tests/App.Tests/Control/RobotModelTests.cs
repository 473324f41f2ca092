/*
 * Measures the drawn robot model through what a camera's picture of it is made of, with no real
 * graphics card. Add places models in a scene, Look adds a camera and steps the scene once, and
 * each scene.Step(sketch) after that draws again, so that sketch holds the newest picture's
 * geometry. A test that moves something must therefore step before it reads the sketch. Errors
 * that the scene reports are thrown, which makes them fail the test.
 */
using System.Numerics;
using Engine;
using Engine.Fonts;
using Wheelhouse.World;

namespace App.Tests.Control;

public class RobotModelTests
{
    readonly Scene scene = new(new() { Fonts = new FontFolder(static _ => { }), Report = static error => throw error });
    readonly Sketch sketch = new();

    [Fact]
    public void A_robot_stands_on_its_wheels_with_its_muzzle_ahead()
    {
        var robot = Add("Robot", new(1, 0, 2), turn: 90);
        Look(new(1, 0.5f, 0));

        var body = sketch.Bodies!.Vertices;
        Assert.InRange(Lowest(body), -0.012f, 0.002f);
        var muzzle = robot.Node["Gimbal/Node/Gun/BullatTransform"];
        // The robot stands at x = 1 and a turn of 90 points it along +X, so the muzzle is 0.202
        // ahead of its centre.
        Assert.Equal(new(1.202f, 0.197f, 2), muzzle.WorldPosition, Near);
        Assert.Equal(Vector3.UnitX, muzzle.Forward, Near);
        Assert.Equal(Vector3.UnitX, robot.Node["Gimbal/Node/Gun/node1"].Up, Near);
    }

    [Fact]
    public void It_costs_less_from_afar_and_shows_only_the_gun_from_inside()
    {
        var robot = Add("Robot", default);
        var camera = Look(new(0, 0.5f, -2));
        Assert.InRange(sketch.Bodies!.Triangles, 2790, 3080);
        camera.Node.LocalPosition = new(0, 0.5f, -6);
        scene.Step(sketch);
        Assert.InRange(sketch.Bodies!.Triangles, 540, 600);

        // The camera becomes a child of the gimbal and is set as Inside, after which only the gun
        // is left to draw.
        camera.Node.SetParent(robot.Node["Gimbal/Node"], keepPlace: false);
        camera.Node.LocalPosition = new(0, 0.8f, 0.4f);
        robot.Inside = camera;
        scene.Step(sketch);
        Assert.InRange(sketch.Bodies!.Triangles, 520, 580);
        Assert.Single(sketch.Draws);
    }

    [Fact]
    public void A_frame_of_a_battle_takes_few_draws_and_no_memory()
    {
        scene.Root.AddChild("Arena").Add<Arena>();
        for (int i = 0; i < 6; i++) Add($"Robot-{i}", new(i - 3, 0, 1.8f), paint: i % 2 == 0 ? RobotPaint.Red : RobotPaint.Blue);
        scene.Root.Find("Robot-2/Explosion")!.Active = true;
        for (int i = 0; i < 20; i++) scene.Root.AddChild("Bead").Add<Bead>();
        Look(new(0, 1, -3));
        // These steps warm up the lists and buffers, so that the 20 measured steps below find them
        // large enough and must allocate exactly nothing.
        for (int i = 0; i < 5; i++) scene.Step(sketch);
        Assert.Equal(5, sketch.Draws.Count);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++) scene.Step(sketch);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.001f;

    static float Lowest(ReadOnlySpan<Vertex> body)
    {
        // An empty span would give float.MaxValue, which fails the range check instead of passing
        // unnoticed.
        float lowest = float.MaxValue;
        foreach (var corner in body) lowest = Math.Min(lowest, corner.Position.Y);
        return lowest;
    }

    RobotModel Add(string name, Vector3 place, float turn = 0, RobotPaint? paint = null)
    {
        var robot = scene.Root.AddChild(name).Add<RobotModel>();
        robot.Paint = paint ?? RobotPaint.Neutral;
        robot.Node.LocalPosition = place;
        robot.Node.Rotation = Node.Turned(0, turn);
        return robot;
    }

    /// <summary>Draws what a camera sees that looks forward from a place.</summary>
    Camera Look(Vector3 place)
    {
        var camera = scene.Root.AddChild("Camera").Add<Camera>();
        camera.Light = WorldLight.Robots;
        var canvas = scene.Root.AddChild("Screen");
        canvas.Add<Canvas>();
        var image = canvas.AddChild("Picture");
        image.Fill();
        camera.Screen = image.Add<Image>();
        camera.Node.LocalPosition = place;
        // Draws at once, so that the sketch's Bodies is filled when Look returns.
        scene.Step(sketch);
        return camera;
    }
}
