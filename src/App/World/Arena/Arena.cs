/*
 * Builds the arena from the tables in ArenaPlan when the component is created. The fixed part,
 * made once in OnCreate, is the ground mesh, its colliders, the hall, and named nodes for starts
 * and targets. The boards, with their signposts, colliders and shadows, lie under one node,
 * Markers, which SetBoards throws away and rebuilds on each call, so the layout can change without
 * touching the rest.
 */
using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>
/// The arena in its hall: what one sees, what one runs into, and a node for everything that others look for: start positions,
/// targets and vision markers.
/// </summary>
public sealed class Arena : Component
{
    readonly List<MarkerBoard> boards = [];

    /// <summary>Where the boards stand now.</summary>
    public IReadOnlyList<BoardSpot> Layout { get; private set; } = [];

    public IReadOnlyList<MarkerBoard> Boards => boards;

    protected override void OnCreate()
    {
        var ground = new Triangles();
        ArenaFloor.Build(ground);
        ArenaThings.Build(ground);
        Node.AddChild("Ground").Add<StaticMesh>().Triangles = ground;
        AddColliders(Node, ArenaPlan.Solids);
        // Must follow AddColliders, which creates the Solids node. The box is 1 high and centred
        // at -0.5, so its top lies exactly at height 0.
        Add<BoxCollider>(Node["Solids"], new(0, -0.5f, 0)).Size = new(HallShape.Width, 1, HallShape.Length);
        Node.AddChild("Hall").Add<Hall>();

        Add("Starts", [.. ArenaPlan.Starts, ArenaPlan.Alone]);
        foreach (var target in Add("Targets", ArenaPlan.Targets).Children) target.Add<TargetDisc>();
        SetBoards(ArenaPlan.Markers);
    }

    /// <summary>Takes all boards away and sets up these.</summary>
    public void SetBoards(BoardSpot[] layout, bool tipOver = true)
    {
        // Nothing is there on the first call, from OnCreate. Later the old group has to go at
        // once, so that Markers names a single node when the new one is added.
        Node.Find("Markers")?.DestroyNow();
        var group = Node.AddChild("Markers");
        // The caller's array itself is kept, not a copy, so changing it afterwards would make
        // Layout disagree with the boards.
        Layout = layout;
        boards.Clear();
        foreach (var spot in layout)
        {
            var board = Add<MarkerBoard>(group, new(spot.X, spot.Height, spot.Z), spot.Turn);
            board.Id = spot.Id;
            board.TipsOver = tipOver;
            boards.Add(board);
            // A signposted spot needs an id for which MarkerIds.Sign gives a number; on null,
            // Value throws. The signpost stands at height 0, whatever the board's height.
            if (spot.IsSignposted) Add<Signpost>(group, new(spot.X, 0, spot.Z)).Number = MarkerIds.Sign(spot.Id)!.Value;
        }
        Solid[] posts = [.. layout.Select(ArenaPlan.PostOf)];
        // Lying under the group, the posts' colliders vanish with it on the next call.
        AddColliders(group, posts);
        // All shadows are made anew, so that they stay one draw call
        var shadows = group.AddChild("Shadows").Add<StaticMesh>();
        // The fixed solids are passed in again with the posts, since this mesh holds the shadows
        // of both and was destroyed with the old group.
        shadows.Triangles = ArenaShadows.Build([.. ArenaPlan.Solids, .. posts]);
        shadows.Surface = Surface.Glow;
    }

    static void AddColliders(Node parent, Solid[] solids)
    {
        var colliders = parent.AddChild("Solids");
        foreach (var solid in solids)
        {
            // Only a ramp gets a wedge; other shapes collide as a full box of their size.
            if (solid.Shape == SolidShape.Ramp) Add<WedgeCollider>(colliders, solid.Center, solid.Turn).Size = solid.Size;
            else Add<BoxCollider>(colliders, solid.Center, solid.Turn).Size = solid.Size;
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
