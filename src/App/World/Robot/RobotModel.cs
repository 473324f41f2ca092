using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>
/// The robot that one sees, in the menu as in the arena. It builds its nodes below its own, in decimetres; whoever drives it
/// turns those. Lights, shadow and signs of life come by themselves.
/// </summary>
public sealed partial class RobotModel : Component, IVisible
{
    /// <summary>Metres of one unit below the robot's node.</summary>
    public const float Scale = 0.1f;

    static readonly int parts = Enum.GetValues<RobotPart>().Length;

    readonly Node[] nodes = new Node[parts];
    readonly Color?[] marks = new Color?[parts];
    readonly RobotLife life = new();
    RobotPaint paint = RobotPaint.Neutral;
    Node knockedOut = null!;

    public RobotModel() => Lights.Set(Color.From(paint.TeamColor));

    public RobotLights Lights { get; } = new();

    /// <summary>The side's colours. The lights take them, too, until they are given others.</summary>
    public RobotPaint Paint
    {
        get => paint;
        set
        {
            paint = value;
            dressed = false;
            Lights.Set(Color.From(paint.TeamColor));
        }
    }

    public bool Claw { get; set; }

    /// <summary>How far the claw is open, 0 to 1.</summary>
    public float ClawOpen { get; set; }

    /// <summary>How far the claw is lifted, 0 to 1.</summary>
    public float ClawLift { get; set; }

    /// <summary>Whether the wheelhouse looks round while the robot stands still. For show only: the gun's node doesn't turn.</summary>
    public bool Glances { get; set; }

    /// <summary>How far the eyes are open, from 0 to 1. They blink besides.</summary>
    public float EyesOpen { get; set; } = 1;

    /// <summary>The camera inside the wheelhouse. Of its own robot it sees only what tilts with it.</summary>
    public Camera? Inside { get; set; }

    /// <summary>Colours a part, keeping its light and shade; null takes the mark away.</summary>
    public void Mark(RobotPart part, Color? color)
    {
        dressed &= marks[(int)part] == color;
        marks[(int)part] = color;
    }

    public Color? MarkOf(RobotPart part) => marks[(int)part];

    protected override void OnCreate()
    {
        Node.Scale = new(Scale);
        var wheels = Child(Node, "Wheels", default);
        var gimbal = Child(Node, "Gimbal", RobotShape.Gimbal);
        var head = Child(gimbal, "Node", RobotShape.Head);
        var gun = Child(head, "Gun", RobotShape.Gun);
        ((ReadOnlySpan<Node>)
        [
            Node, Node, Node, Node, Node, Node,
            Wheel(wheels, "Wheel_FL", -1.24f, 1.04f), Wheel(wheels, "Wheel_FR", 1.24f, 1.04f),
            Wheel(wheels, "Wheel_BL", -1.24f, -1.04f), Wheel(wheels, "Wheel_BR", 1.24f, -1.04f),
            gimbal, gimbal, gimbal, head, gun,
        ]).CopyTo(nodes);

        var muzzle = new Vector3(0, 0, 1.48f);
        Child<MuzzleFlash>(gun, "BullatTransform", muzzle);
        Child<AimingArc>(gun, "node1", muzzle).Rotation = Node.Turned(90, 0);
        Child<NarrowBeam>(gun, "InfraredRay1", muzzle);
        Child<AreaPulse>(gun, "InfraredRay2", default);
        knockedOut = Child<KnockOut>(Node, "Explosion", new(0, 2, 0));
        knockedOut.Active = false;
    }

    protected override void OnUpdate(float seconds) => life.Step(seconds, Node.WorldPosition, Scene.Random);

    static Node Wheel(Node wheels, string name, float x, float z)
    {
        var wheel = Child(wheels, name, new(x, 0.56f, z));
        Child(wheel, "Wheel", default);
        return Child(wheel, "Model", default);
    }

    /// <summary>A copied robot has its nodes already.</summary>
    static Node Child(Node parent, string name, Vector3 place)
    {
        if (parent.Find(name) is { } known) return known;
        var child = parent.AddChild(name);
        child.LocalPosition = place;
        return child;
    }

    static Node Child<T>(Node parent, string name, Vector3 place) where T : Component, new()
    {
        var child = Child(parent, name, place);
        if (child.Get<T>() is null) child.Add<T>();
        return child;
    }
}
