using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>
/// The arena in its hall: what one sees, what one runs into, and a node for everything that others look for: start positions,
/// targets and vision markers.
/// </summary>
public sealed class Arena : Component
{
    protected override void OnCreate()
    {
        var ground = new Triangles();
        ArenaFloor.Build(ground);
        ArenaThings.Build(ground);
        Node.AddChild("Ground").Add<StaticMesh>().Triangles = ground;
        var shadows = Node.AddChild("Shadows").Add<StaticMesh>();
        (shadows.Triangles, shadows.Surface) = (ArenaShadows.Build(), Surface.Glow);
        Node.AddChild("Hall").Add<Hall>();

        Add("Starts", [.. ArenaPlan.Starts, ArenaPlan.Alone]);
        Add("Markers", ArenaPlan.Markers);
        foreach (var target in Add("Targets", ArenaPlan.Targets).Children) target.Add<TargetDisc>();

        var solids = Node.AddChild("Solids");
        Add<BoxCollider>(solids, new(0, -0.5f, 0)).Size = new(HallShape.Width, 1, HallShape.Length);
        foreach (var solid in ArenaPlan.Solids)
        {
            if (solid.Shape == SolidShape.Ramp) Add<WedgeCollider>(solids, solid.Center, solid.Turn).Size = solid.Size;
            else Add<BoxCollider>(solids, solid.Center, solid.Turn).Size = solid.Size;
        }
    }

    Node Add(string name, Spot[] spots)
    {
        var group = Node.AddChild(name);
        foreach (var spot in spots)
        {
            var node = group.AddChild(spot.Name);
            node.LocalPosition = new(spot.X, spot.Height, spot.Z);
            node.Rotation = Node.Turned(0, spot.Turn);
        }
        return group;
    }

    static T Add<T>(Node parent, Vector3 place, float turn = 0) where T : Component, new()
    {
        var node = parent.AddChild(typeof(T).Name);
        node.LocalPosition = place;
        node.Rotation = Node.Turned(0, turn);
        return node.Add<T>();
    }
}
