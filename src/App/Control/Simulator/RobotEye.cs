using Engine;

namespace Wheelhouse.Control;

/// <summary>The camera on the robot's roof, which shows the user where the robot drives.</summary>
public static class RobotEye
{
    const float Wide = 16 / 9f;

    /// <summary>Degrees across the height of the picture: 80 across its width with the whole picture, 20 at the strongest zoom.</summary>
    /// <param name="zoom">From 100 to 400.</param>
    public static float Opening(long zoom)
    {
        float width = float.Lerp(80, 20, Math.Clamp((zoom - 100) / 300f, 0, 1));
        return 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(width) / 2) / Wide));
    }

    /// <summary>Puts a camera there. It sees of its own robot only what turns with it.</summary>
    public static void Mount(Camera camera, RobotModel robot)
    {
        camera.Node.SetParent(robot.Node["Gimbal/Node"], keepPlace: false);
        (camera.Node.LocalPosition, camera.Node.Rotation) = (new(0, 0.8f, 0.4f), Node.Turned(4.5f, 0));
        robot.Inside = camera;
    }
}
