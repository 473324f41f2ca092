using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Virtual;

/// <summary>Where the robot is, alone in the arena, and what its camera sees. All of it is built for the first picture.</summary>
sealed class World(Scene scene)
{
    /// <summary>Degrees across the height of the picture, without zoom.</summary>
    const float FieldOfView = 50.5f;

    Camera? eye;

    /// <summary>How much larger things are than without zoom.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Draws what the camera sees now.</summary>
    public ITexture Draw(IGraphics graphics, int width, int height)
    {
        eye ??= Build();
        eye.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) / Zoom));
        return eye.Take(graphics, width, height);
    }

    Camera Build()
    {
        var arena = scene.Root.AddChild("Arena").Add<Arena>();
        var start = arena.Node["Starts/StartAlone"];
        var robot = scene.Root.AddChild("Robot").Add<RobotModel>();
        (robot.Node.LocalPosition, robot.Node.Rotation) = (start.WorldPosition, start.WorldRotation);

        var place = robot.Node["Gimbal/Node"].AddChild("Camera");
        (place.LocalPosition, place.Rotation) = (new(0, 0.8f, 0.4f), Node.Turned(4.5f, 0));
        var camera = place.Add<Camera>();
        (camera.Light, camera.Fog, camera.Background) = (WorldLight.Robots, WorldLight.Haze, WorldLight.Haze.Color);
        return robot.Inside = camera;
    }
}
