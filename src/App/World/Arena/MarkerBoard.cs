using System.Numerics;
using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.World;

/// <summary>A board with a sign that the robot's vision reads. A bead tips it over; the beam leaves it standing.</summary>
public sealed class MarkerBoard : TippingTarget
{
    Mesh? post;

    /// <summary>The id of the marker on the board, to be set before the board is first drawn.</summary>
    public int Id { get; set; }

    public bool TipsOver { get; set; } = true;

    public override Vector3 Size => new(ArenaPlan.BoardSize, ArenaPlan.BoardSize, BoardShape.Depth);

    protected override Mesh Frame => BoardShape.Frame;
    protected override Mesh Face => field ??= BoardShape.Face(Id);
    protected override float FaceLight => BoardShape.FaceLight;

    public override void Hit(float speed, SimulatedRobot? shooter)
    {
        if (TipsOver) base.Hit(speed, shooter);
    }

    public override void HitByBeam(SimulatedRobot shooter) { }

    public override void Show(Sight sight)
    {
        base.Show(sight);
        float height = Node.LocalPosition.Y;
        if (!sight.Sees(Node.WorldPosition, height + 0.1f)) return;
        sight.Bodies.Add(post ??= BoardShape.BoardPost(height), Pose.At(0, -height, 0) * Node.World, WorldLight.Arena);
    }
}
