using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>
/// Marks the <see cref="SimulatedRobot"/> of its node as standing for one that lives in another world. Its shots are only shown,
/// because that world decides what they hit. Any part of it takes a shot: the plates alone are a target one degree high.
/// </summary>
public sealed class StandIn : Component
{
    VirtualArmor[] plates = [];

    public int PlayerID { get; set; }

    protected override void OnCreate()
    {
        plates = [.. Node.GetAll<VirtualArmor>()];
        RobotSolids.BuildSuperstructure(Node);
    }

    internal VirtualArmor NearestPlate(Vector3 point) => plates.MinBy(plate => Vector3.Distance(plate.Node.WorldPosition, point))!;
}
