/*
 * Builds the arena once, on creation: floor and things share one mesh, shadows get a second with a
 * glowing surface, and the hall is a component of its own. Starts, markers and targets then become
 * named nodes in three groups, placed from the spots of ArenaPlan, so others can find them by
 * group and name.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse;

/// <summary>The arena in its hall, with a node for everything that others look for: start positions, targets and vision markers.</summary>
public sealed class Arena : Component
{
    protected override void OnCreate()
    {
        var ground = new Triangles();
        ArenaFloor.Build(ground);
        // Adds to the same triangles as the floor, so both must be built before the mesh takes
        // them.
        ArenaThings.Build(ground);
        Node.AddChild("Ground").Add<StaticMesh>().Triangles = ground;
        var shadows = Node.AddChild("Shadows").Add<StaticMesh>();
        (shadows.Triangles, shadows.Surface) = (ArenaShadows.Build(), Surface.Glow);
        Node.AddChild("Hall").Add<Hall>();

        Add("Starts", [.. ArenaPlan.Starts, ArenaPlan.Alone]);
        Add("Markers", ArenaPlan.Markers);
        // Add returns the group, so each target node made from the plan gets its disc here.
        foreach (var target in Add("Targets", ArenaPlan.Targets).Children) target.Add<TargetDisc>();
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
}
