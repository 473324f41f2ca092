using Engine;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>Where the robot is, alone in the arena, and what its camera sees. It is built when it is first driven or looked at.</summary>
sealed class World(Scene scene)
{
    Camera? eye;

    /// <summary>100 shows the whole picture.</summary>
    public long Zoom { get; set; } = 100;

    public SimulatedRobot Robot => field ??= Build();

    /// <summary>Draws what the camera sees now.</summary>
    public void Draw(IGraphics graphics, ITarget picture)
    {
        eye ??= Look();
        eye.FieldOfView = RobotEye.Opening(Zoom);
        eye.Draw(graphics, picture);
    }

    SimulatedRobot Build()
    {
        var start = scene.Root.AddChild("Arena").Add<Arena>().Node["Starts/StartAlone"];
        var robot = scene.Root.AddChild("Robot");
        (robot.LocalPosition, robot.Rotation) = (start.WorldPosition, start.WorldRotation);
        return robot.Add<SimulatedRobot>();
    }

    Camera Look()
    {
        var camera = WorldLight.AddCamera(scene.Root.AddChild("Camera"));
        RobotEye.Mount(camera, Robot.Model);
        return camera;
    }
}
