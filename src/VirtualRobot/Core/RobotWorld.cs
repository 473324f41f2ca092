using Engine;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>The arena with the robot's body in it. Both are built when they are first needed, which keeps the start quick.</summary>
sealed class RobotWorld(Scene scene)
{
    Arena? arena;
    SimulatedRobot? body;

    public event Action? Built;

    public Scene Scene => scene;
    public bool IsBuilt => body is not null;
    public SimulatedRobot Body => body ?? Build().Body;
    public Arena Arena => arena ?? Build().Arena;

    (Arena Arena, SimulatedRobot Body) Build()
    {
        arena = scene.Root.AddChild("Arena").Add<Arena>();
        var start = arena.Node["Starts/StartAlone"];
        var node = scene.Root.AddChild("Robot");
        node.LocalPosition = start.WorldPosition;
        node.Rotation = start.WorldRotation;
        body = node.Add<SimulatedRobot>();
        Built?.Invoke();
        return (arena, body);
    }
}
