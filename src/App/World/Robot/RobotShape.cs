using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>The robot's parts with the shade between them, not yet painted: built once, when the first robot is seen.</summary>
static class RobotShape
{
    /// <summary>Where nodes stand in their parents, in decimetres.</summary>
    public static readonly Vector3 Gimbal = new(0, 1.24f, -0.12f), Head = new(0, 0.86f, 0.06f), Gun = new(0, -0.13f, 0.60f);

    /// <summary>Where the pennant swings on the head and the right finger on the claw.</summary>
    public static readonly Vector3 Mast = new(-0.50f, 0, -0.46f), Joint = new(0.34f, 0.36f, 1.90f);

    static readonly Lazy<Mesh?[]> near = new(BuildNear), far = new(BuildFar);

    /// <summary>The robot's parts in the order of <see cref="RobotPart"/>.</summary>
    public static Mesh?[] Near => near.Value;

    /// <summary>The parts of robots some way off, in the order of <see cref="RobotPart"/>; small ones are missing.</summary>
    public static Mesh?[] Far => far.Value;

    static Mesh?[] BuildNear()
    {
        Matrix4x4 hull = Matrix4x4.Identity, gimbal = At(Gimbal), head = At(Head) * gimbal, gun = At(Gun) * head;
        var parts = Shade(
            (RobotParts.Hull(), hull),
            (RobotParts.EndPlate(At(0, 0.74f, -1.76f, tilt: -10, turn: 180), 1.36f, 1.10f, 1.42f), hull),
            (RobotParts.EndPlate(At(0, 0.72f, 1.74f, tilt: -14), 1.18f, 0.94f, 1.30f), hull),
            (RobotParts.SidePlate(-1), hull), (RobotParts.SidePlate(1), hull), (RobotParts.Battery(), hull),
            (RobotParts.Gimbal(), gimbal), (RobotParts.HeadPlate(-1), gimbal), (RobotParts.HeadPlate(1), gimbal),
            (RobotParts.Head(), head), (RobotParts.Gun(), gun));
        Mesh left = ShadeWheel(RobotParts.Wheel(-1)), right = ShadeWheel(RobotParts.Wheel(1));
        return [.. parts[..6], left, right, right, left, .. parts[6..]];
    }

    static Mesh?[] BuildFar()
    {
        var gimbal = At(Gimbal);
        var parts = Shade(
            (FarRobotParts.Hull(), Matrix4x4.Identity), (FarRobotParts.Gimbal(), gimbal), (FarRobotParts.Head(), At(Head) * gimbal));
        var wheel = FarRobotParts.Wheel();
        return [parts[0], null, null, null, null, null, wheel, wheel, wheel, wheel, parts[1], null, null, parts[2], null];
    }

    static Mesh[] Shade(params ReadOnlySpan<(Mesh, Matrix4x4)> parts) =>
        Occlusion.Shade(parts, cell: 0.12f, reach: 0.9f, strength: 0.66f, floor: true);

    /// <summary>Wheels turn, so they are shaded by themselves.</summary>
    static Mesh ShadeWheel(Mesh wheel) => Occlusion.Shade([(wheel, Matrix4x4.Identity)], cell: 0.06f, reach: 0.26f, strength: 0.62f)[0];
}
