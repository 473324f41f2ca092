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
    public void Draw(IGraphics graphics, ITarget picture)
    {
        eye ??= Build();
        eye.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) / Zoom));
        eye.Draw(graphics, picture);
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
