/*
 * Checks the robot's driving, braking, turning and climbing by its place, heading and wheel speeds
 * after a time. Each test builds a robot, sets its wheels and runs the arena. Steering turns the
 * wheels and not the hull, so a robot may drive sideways or backwards while it keeps looking along
 * Z. Standing still is checked to half a millimetre, as a braked robot must neither creep nor be
 * kept awake by repeated orders.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>Driving on four wheels that can be steered any way round.</summary>
public class WheelTests
{
    readonly Arena arena = new();

    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    [InlineData(90)]
    [InlineData(-90)]
    [InlineData(180)]
    public void A_robot_drives_where_its_wheels_point_and_stops_when_braked(float steering)
    {
        var robot = new Robot(arena, default);
        // The robot first settles on its wheels with the brakes on.
        arena.Run(1);
        robot.Drive(0.2f, steering, steering);
        arena.Run(3);
        // The direction in which the wheels point; 90 degrees turn Z into X.
        var way = Vector3.Transform(Vector3.UnitZ, Node.Turned(0, steering));
        Near(way * 1.5f, robot.Body.Velocity, 0.05f);
        // The hull must go on looking along Z whichever way it drives.
        Assert.InRange(Robot.Heading(robot.Root), -1, 1);
        // The speed is measured along the wheel's own direction, so it is positive also when the
        // robot drives backwards.
        Assert.All(robot.Wheels, wheel => Assert.Equal(1.5f, wheel.Speed, 0.05f));

        var braked = robot.Root.WorldPosition;
        robot.Brake();
        arena.Run(1);
        // The way along the old direction must be above 0.05, as a stop takes time, and at most
        // 0.3.
        Assert.InRange(Vector3.Dot(robot.Root.WorldPosition - braked, way), 0.05f, 0.3f);
        var stopped = robot.Root.WorldPosition;
        for (int i = 0; i < 120; i++)
        {
            // Drivers say in each frame what they want, also when that is nothing.
            robot.Brake();
            // Setting the same zero in each step must not wake the bodies, or Resting below would
            // be false.
            robot.Body.AngularVelocity = robot.Head.AngularVelocity = default;
            arena.Scene.Step();
        }
        Near(stopped, robot.Root.WorldPosition, 0.0005f);
        Assert.True(arena.Scene.Physics.Resting);
    }

    [Fact]
    public void A_robot_drives_off_also_in_the_step_in_which_it_would_fall_asleep()
    {
        // The step in which a body falls asleep is not known here, so every count from 25 to 69
        // gets its own arena, and Drive comes once at each of them.
        for (int steps = 25; steps < 70; steps++)
        {
            var alone = new Arena();
            var robot = new Robot(alone, default);
            for (int i = 0; i < steps; i++) alone.Scene.Step();
            robot.Drive(0.2f, 0, 0);
            alone.Run(0.3f);
            Assert.True(robot.Root.WorldPosition.Z > 0.01f, $"It stays where it is after {steps} steps of rest");
        }
    }

    [Fact]
    public void Wheels_steered_across_turn_the_robot_on_the_spot()
    {
        var robot = new Robot(arena, default);
        // The front is pushed to the right and the back to the left, so the forces turn the robot
        // and cancel out for its place.
        robot.Drive(0.4f, 90, -90);
        arena.Run(2);
        // Heading jumps from 180 to -180, so the upper bound also keeps the expected turn clear of
        // that jump.
        Assert.InRange(Robot.Heading(robot.Root), 60, 170);
        Near(default, robot.Root.WorldPosition, 0.02f);
    }

    [Fact]
    public void A_robot_climbs_a_ramp_and_stands_still_on_it()
    {
        var ramp = arena.Scene.Root.AddChild("Ramp");
        // The wedge is 0.353 high and 2 long, a slope of 10 degrees, and half its height as the
        // centre puts its foot on the floor.
        ramp.LocalPosition = new(0, 0.176f, 2);
        ramp.Add<WedgeCollider>().Size = new(1.2f, 0.353f, 2);
        var robot = new Robot(arena, default);
        robot.Drive(0.2f, 0, 0);
        arena.Run(2);
        Assert.Equal(ramp, robot.Wheels[0].Ground?.Node);
        Assert.Equal(10, float.RadiansToDegrees(MathF.Asin(robot.Root.Forward.Y)), 3.0);

        robot.Brake();
        arena.Run(1);
        var place = robot.Root.WorldPosition;
        // This height shows that the robot stopped on the slope, neither on the floor nor past the
        // top.
        Assert.InRange(place.Y, 0.05f, 0.3f);
        arena.Run(3);
        Near(place, robot.Root.WorldPosition, 0.0005f);

        // Without the ramp it falls, though it had come to rest.
        ramp.Destroy();
        arena.Run(1);
        Assert.Equal(0, robot.Root.WorldPosition.Y, 0.001f);
        // Back on the floor, each hub is one radius up, 0.56 scaled by 0.1.
        Assert.All(robot.Wheels, wheel => Assert.Equal(0.056f, wheel.Hub.Y, 0.001f));
    }

    [Fact]
    public void The_gimbal_turns_on_its_own_and_goes_along()
    {
        var robot = new Robot(arena, default);
        for (int i = 0; i < 240; i++)
        {
            // The speed is set anew in each of the 240 steps. Four seconds at 2 radians a second
            // make 8 radians, a full turn and about 98 degrees more.
            robot.Head.AngularVelocity = robot.Gimbal.Up * 2;
            arena.Scene.Step();
        }
        Assert.Equal(float.RadiansToDegrees(8 - MathF.Tau), Robot.Heading(robot.Gimbal), 2.0);
        // Turning the gimbal must not turn the robot the other way.
        Assert.Equal(0, Robot.Heading(robot.Root), 1.0);

        robot.Head.AngularVelocity = default;
        robot.Drive(0.2f, 90, 90);
        arena.Run(2);
        Assert.True(robot.Root.WorldPosition.X > 1);
        // The place is in tenths, so the tolerance is a millimetre in the world: the hinge must
        // not be pulled apart while driving.
        Near(new(0, 1.24f, -0.12f), robot.Gimbal.LocalPosition, 0.01f);

        // Turned and set down by hand, both stay together.
        robot.Root.LocalPosition = new(0, 0, 5);
        robot.Gimbal.Rotation = Node.Turned(0, -170);
        robot.Brake();
        arena.Run(1);
        // The tolerance equals the longest braking distance that the first test allows.
        Near(new(0, 0, 5), robot.Root.WorldPosition, 0.3f);
        Assert.Equal(-170, Robot.Heading(robot.Gimbal), 2.0);
    }

    static void Near(Vector3 expected, Vector3 actual, float tolerance) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not near {expected}");
}
