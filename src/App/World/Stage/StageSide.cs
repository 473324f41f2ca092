using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>What the robot on the stage lies on.</summary>
public enum StageSide { Wheels, Nose, Tail, Left, Right }

/// <summary>How a robot lies in the middle of the rings: tilted, then lifted and shifted, then turned.</summary>
readonly record struct StageLie(float Tilt, float Lean, Vector3 Shift, float Turn)
{
    static readonly StageLie[] lies =
    [
        default, new(90, 0, new(0, 0.190f, -0.08f), 215), new(-90, 0, new(0, 0.185f, 0.08f), 35),
        new(0, 90, new(0.08f, 0.145f, 0), 205), new(0, -90, new(-0.08f, 0.145f, 0), 155),
    ];

    /// <summary>How far the wheelhouse turns. On nose and tail it turns aside, so that the barrel is clear of the floor.</summary>
    public float Head => Tilt == 0 ? 0 : 90;

    public static StageLie Of(StageSide side) => lies[(int)side];

    public void Place(Node robot, float turn)
    {
        var turned = Node.Turned(0, turn);
        robot.Rotation = turned * Node.Turned(Tilt, 0, Lean);
        robot.LocalPosition = Vector3.Transform(Shift, turned);
    }
}
