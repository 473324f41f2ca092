using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>The camera on the robot's roof, which shows the user where the robot drives.</summary>
public static class RobotEye
{
    /// <summary>The picture's width over its height.</summary>
    public const float Aspect = 16 / 9f;

    /// <summary>Degrees that it looks below the barrel, to where beads fall.</summary>
    internal const float Tilt = 4.5f;

    /// <summary>The robot's range of zoom, and the degrees across the picture at its two ends.</summary>
    const float mRealMinZoom = 100, mRealMaxZoom = 400, mUnRealMinZoom = 80, mUnRealMaxZoom = 20;

    // On the head, in decimetres
    static readonly Vector3 place = new(0, 0.8f, 0.4f);
    static readonly Quaternion tilt = Node.Turned(Tilt, 0);

    /// <summary>How wide the camera sees at a zoom: degrees across the width of the picture.</summary>
    public static float Angle(long zoom) =>
        float.Lerp(mUnRealMinZoom, mUnRealMaxZoom, Math.Clamp((zoom - mRealMinZoom) / (mRealMaxZoom - mRealMinZoom), 0, 1));

    /// <summary>How high the camera sees at a zoom: degrees across the height of the picture.</summary>
    public static float Opening(long zoom) =>
        2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(Angle(zoom)) / 2) / Aspect));

    /// <summary>Puts a camera on the robot's roof. It sees of its own robot only what turns with it.</summary>
    public static void Mount(Camera camera, RobotModel robot)
    {
        camera.Node.SetParent(robot.Node["Gimbal/Node"], keepPlace: false);
        camera.Node.LocalPosition = place;
        camera.Node.Rotation = tilt;
        robot.Inside = camera;
    }

    /// <summary>The line through the middle of the camera's picture, in the world.</summary>
    public static (Vector3 From, Vector3 Way) View(RobotModel robot)
    {
        var (position, rotation) = Pose(robot);
        return (position, Vector3.Transform(Vector3.UnitZ, rotation));
    }

    /// <summary>Where the camera is in the world, and how it is turned.</summary>
    public static (Vector3 Position, Quaternion Rotation) Pose(RobotModel robot)
    {
        var head = robot.Node["Gimbal/Node"];
        return (Vector3.Transform(place, head.World), head.WorldRotation * tilt);
    }
}
