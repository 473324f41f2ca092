using System.Numerics;
using Engine;

namespace Wheelhouse.World;

/// <summary>Red wears a triangle, blue two upright bars, a robot without a team one flat bar.</summary>
public enum RobotSign { Triangle, Bars, Bar }

/// <summary>How the signs are drawn.</summary>
public static class RobotSigns
{
    static readonly Vector2[][][] outlines =
    [
        [[new(0.5f, -0.5f), new(0, 0.5f), new(-0.5f, -0.5f)]],
        [Outline.Moved(Outline.Rectangle(0.36f, 1), -0.32f, 0), Outline.Moved(Outline.Rectangle(0.36f, 1), 0.32f, 0)],
        [Outline.Rectangle(1, 0.31f)],
    ];

    /// <summary>The sign's outlines in a square of 1, to be scaled.</summary>
    public static Vector2[][] Outlines(this RobotSign sign) => outlines[(int)sign];
}
