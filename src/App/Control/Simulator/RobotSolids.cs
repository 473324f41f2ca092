using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>What of a robot others run into, besides its armour. In decimetres.</summary>
static class RobotSolids
{
    static readonly Vector2[] hull = Outline.Mirrored(new(0.94f, -1.6f), new(0.94f, 0.86f), new(0.52f, 1.6f));

    /// <summary>A rail round all wheels and above the armour, so that posts and corners slide off and never catch between them.</summary>
    static readonly Vector2[] rail = Outline.Mirrored(new(0.7f, -1.8f), new(1.52f, -1.3f), new(1.52f, 1.3f), new(0.6f, 1.8f));

    /// <summary>Round the wheels and the armour.</summary>
    static readonly Vector2[] fender = Outline.Mirrored(new(0.72f, -1.9f), new(1.52f, -1.3f), new(1.52f, 1.3f), new(0.66f, 1.9f));

    public static void Build(Node robot)
    {
        Add(robot, "Hull", hull, 0.35f, 1.24f);
        Add(robot, "Rail", rail, 1.12f, 1.2f);
        foreach (var wheel in robot["Wheels"].Children) Add(wheel, new(0, 0.2f, 0), new(0.46f, 0.7f, 0.6f));
        Add(robot["Gimbal/Node"], new(0, 0.05f, 0.05f), new(1.4f, 0.95f, 1.4f));
    }

    /// <summary>
    /// Gives a copy one thick body in place of its hull's plates. At full speed two robots reach so far into each other within a frame that
    /// plates and rails would hook.
    /// </summary>
    public static void BuildFender(Node robot)
    {
        Add(robot, "Fender", fender, 0.35f, 1.4f);
        foreach (var part in robot.Children)
            if (part.Get<VirtualArmor>() is not null) part.Get<BoxCollider>()!.Enabled = false;
    }

    /// <summary>Fork, funnel and camera, which nothing runs into but a shot can hit.</summary>
    public static void BuildSuperstructure(Node robot)
    {
        Add(robot["Gimbal"], new(0, 0.25f, 0), new(1.7f, 0.5f, 1.2f));
        Add(robot["Gimbal"], new(0, 0.75f, -0.95f), new(0.75f, 1.3f, 0.75f));
        Add(robot["Gimbal/Node"], new(0, 0.78f, 0.25f), new(0.55f, 0.55f, 0.6f));
    }

    static void Add(Node robot, string name, Vector2[] outline, float low, float high) =>
        robot.AddChild(name).Add<HullCollider>().Points =
            [.. from height in new[] { low, high } from corner in outline select new Vector3(corner.X, height, corner.Y)];

    static void Add(Node parent, Vector3 place, Vector3 size)
    {
        var node = parent.AddChild("Solid");
        node.LocalPosition = place;
        node.Add<BoxCollider>().Size = size;
    }
}
