/*
 * Gives the stage a fixed camera and robot placement for each view, looked up by the view's number
 * in one table. RobotStage aims its cameras from it when it poses, and reads the robot's angles
 * again in every update. The enum's order must therefore match the table's rows.
 */
using System.Numerics;

namespace Wheelhouse.World;

/// <summary>The sides from which the stage shows the robot.</summary>
public enum StageView
{
    /// <summary>
    /// RobotStage compares by order: views up to Result get the 16:9 width limit, Course to
    /// Introduction 1.3, so a view inserted here takes on that framing.
    /// </summary>
    Menu, SignIn, Loading, LoadingSide, LoadingBack, LoadingTop, Result, Course, Programs, Introduction,
    /// <summary>
    /// Armour and Calibration get 16:9 by name; the others from here on get 0.
    /// </summary>
    Device, Motors, Armour, Calibration, CalibrationSide,
    Portrait, Hotspot, Router,
}

/// <summary>Where the camera and the robot are in a view.</summary>
/// <param name="Opening">Degrees across the picture's height.</param>
/// <param name="Turn">The robot's, in degrees.</param>
/// <param name="Head">Its turn against the hull.</param>
/// <param name="Barrel">Degrees up.</param>
readonly record struct StagePose(Vector3 Camera, Vector3 Target, float Opening, float Turn, float Head, float Barrel)
{
    /// <summary>
    /// Turn counts only on wheels. Result's camera stands at 180 degrees: with hull at 150 and head
    /// at 14, a full Look adds 16.
    /// </summary>
    static readonly StagePose[] poses =
    [
        new(new(0, 0.34f, -1.28f), new(-0.19f, 0.146f, 0), 25, 218, -17, 5),
        new(new(-0.04f, 0.24f, -1.22f), new(-0.195f, 0.150f, 0), 26, 200, -9, -8),
        new(new(0.02f, 0.11f, -1.12f), new(-0.20f, 0.155f, 0), 27, 230, -12, 9),
        new(new(0, 0.30f, -1.20f), new(-0.20f, 0.150f, 0), 26, 250, 20, 4),
        new(new(0, 0.42f, -1.20f), new(-0.20f, 0.140f, 0), 26, 328, 14, 6),
        new(new(0, 0.62f, -0.98f), new(-0.19f, 0.120f, 0), 28, 205, -20, 12),
        new(new(0, 0.32f, -1.90f), new(0.455f, 0.125f, 0), 24.5f, 150, 14, 6),
        new(new(0, 0.34f, -1.12f), new(0, 0.135f, 0), 26, 212, -14, 5),
        new(new(0, 0.24f, -1.12f), new(0.02f, 0.150f, 0), 25, 106, 16, 6),
        new(new(0, 1.30f, -0.50f), new(0, 0.050f, 0), 31, 140, 0, 0),
        new(new(0, 0.36f, -1.22f), new(0, 0.11f, 0), 34, 146, 14, 5),
        new(new(0, 1.32f, -0.46f), new(0, 0.04f, 0), 34, 0, 0, 0),
        new(new(-0.05f, 0.30f, -1.20f), new(-0.17f, 0.13f, 0), 24, 178, 0, 8),
        new(new(0, 0.42f, -1.30f), new(-0.20f, 0.15f, 0), 25, 205, 0, 0),
        new(new(0, 0.42f, -1.30f), new(0, 0.17f, 0), 23, 215, 0, 0),
        new(new(0, 0.36f, -1.10f), new(0, 0.19f, 0), 16.5f, 218, -17, 5),
        new(new(0, 0.32f, -1.10f), new(0, 0.222f, 0), 15.5f, 205, -5, 0),
        new(new(0, 0.24f, -1.10f), new(0.04f, 0.215f, 0), 15, 106, 16, 6),
    ];

    /// <summary>
    /// A number without a row throws.
    /// </summary>
    public static StagePose Of(StageView view) => poses[(int)view];
}
