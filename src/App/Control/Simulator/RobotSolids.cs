using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>What of a robot others run into, besides its armour. In decimetres.</summary>
static class RobotSolids
{
    static readonly Vector2[] outline = Outline.Mirrored(new(0.94f, -1.6f), new(0.94f, 0.86f), new(0.52f, 1.6f));

    public static void Build(Node robot)
    {
        var hull = robot.AddChild("Hull").Add<HullCollider>();
        hull.Points = [.. At(0.35f), .. At(1.24f)];
        foreach (var wheel in robot["Wheels"].Children) Add(wheel, new(0, 0.1f, 0), new(0.54f, 0.9f, 1.0f));
        Add(robot["Gimbal/Node"], new(0, 0.05f, 0.05f), new(1.4f, 0.95f, 1.4f));
    }

    static IEnumerable<Vector3> At(float height) => outline.Select(corner => new Vector3(corner.X, height, corner.Y));

    static void Add(Node parent, Vector3 place, Vector3 size)
    {
        var node = parent.AddChild("Solid");
        node.LocalPosition = place;
        node.Add<BoxCollider>().Size = size;
    }
}
