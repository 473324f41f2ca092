using System.Numerics;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>
/// How far the reticle stands from the middle, to the right and up. A step covers the same part of the picture at every zoom;
/// the robot counts each way from -1 to 1. Zooms are in percent.
/// </summary>
public readonly record struct ReticleSteps(int X, int Y)
{
    const int Most = 50;

    /// <summary>Whether the user may step here.</summary>
    public bool CheckDeltaLegal() => Math.Abs(X) <= Most && Math.Abs(Y) <= Most;

    /// <summary>The reticle's distance from the middle, in parts of the picture's width and height.</summary>
    public Vector2 OnPicture => new Vector2(X, Y) * 0.25f / 100;

    public static ReticleSteps FromRobot(Vector2 position, int zoom) => new(Steps(position.X, zoom), Steps(position.Y, zoom));

    public Vector2 ToRobot(int zoom) => new Vector2(X, Y) / (2 * zoom);

    public static string Text(int steps) => Languages.Number(steps / 100f, "+0.00;-0.00;0.00");

    /// <summary>
    /// The steps of a place that the robot reports. Calculated in float, as the robot does it: in double some read back one step off.
    /// </summary>
    static int Steps(float position, int zoom) => Math.Clamp((int)(MathF.Ceiling(2000 * position) * (zoom / 1000f)), -zoom, zoom);
}
