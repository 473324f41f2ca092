/*
 * Builds a drivable robot out of two bodies and four wheels under one root node. The root is
 * scaled by 0.1, so all places and sizes below it are in tenths of the world's unit. Drive and
 * Brake set the wheels' torques and steering, which take effect in the steps that the arena runs
 * afterwards. A new robot stands with its brakes on until Drive releases them.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

/// <summary>Four wheels, a hull and a gimbal, built in decimetres as the application's robot is.</summary>
sealed class Robot
{
    public Robot(Arena arena, Vector3 at, string name = "Robot")
    {
        Root = arena.Scene.Root.AddChild(name);
        (Root.LocalPosition, Root.Scale) = (at, new(0.1f));
        Body = Root.Add<Body>();
        (Body.Mass, Body.Center, Body.Drag, Body.TurnDrag) = (3, new(0, 0.5f, 0), 3, 8);
        Hull = arena.Box("Hull", new(0, 0.8f, 0), new(2.6f, 0.9f, 3.4f), Root);
        // The order matters to Drive: the first two are the front wheels, the last two the back
        // ones, left before right.
        Wheels = [Wheel(-1.24f, 1.04f), Wheel(1.24f, 1.04f), Wheel(-1.24f, -1.04f), Wheel(1.24f, -1.04f)];
        Gimbal = Root.AddChild("Gimbal");
        Gimbal.LocalPosition = new(0, 1.24f, -0.12f);
        // The gimbal has a body of its own, hinged to the robot, and the house below it turns with
        // this one and not with the hull.
        Head = Gimbal.Add<Body>();
        (Head.Mass, Head.Hinged, Head.Center) = (0.6f, true, new(0, 0.6f, 0));
        arena.Box("House", new(0, 0.9f, 0), new(1.4f, 1.2f, 1.4f), Gimbal);
    }

    public Node Root { get; }
    public Node Hull { get; }
    public Node Gimbal { get; }
    public Body Body { get; }
    public Body Head { get; }
    public Wheel[] Wheels { get; }

    /// <summary>Degrees to the right that a node looks.</summary>
    public static float Heading(Node node) => float.RadiansToDegrees(MathF.Atan2(node.Forward.X, node.Forward.Z));

    /// <summary>
    /// Releases the brakes as well. The front pair and the back pair are steered apart, so opposite
    /// angles turn the robot on the spot.
    /// </summary>
    public void Drive(float torque, float front, float back)
    {
        for (int i = 0; i < 4; i++)
        {
            Wheels[i].MotorTorque = torque;
            Wheels[i].BrakeTorque = 0;
            Wheels[i].Steering = i < 2 ? front : back;
        }
    }

    /// <summary>Holds the wheels; their motors go on.</summary>
    public void Brake()
    {
        foreach (var wheel in Wheels) wheel.BrakeTorque = 500;
    }

    Wheel Wheel(float x, float z)
    {
        var node = Root.AddChild("Wheel");
        // The hub is as high as the radius, so a root at height 0 puts the wheels right on the
        // floor.
        node.LocalPosition = new(x, 0.56f, z);
        var wheel = node.Add<Wheel>();
        wheel.Radius = 0.56f;
        wheel.Travel = 0.1f;
        wheel.SideGrip = 0.1f;
        wheel.BrakeTorque = 500;
        return wheel;
    }
}
