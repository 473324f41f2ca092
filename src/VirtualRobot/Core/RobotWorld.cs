using Engine;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>
/// The arena with the robot's body in it. Both are built when they are first needed, or once a link has stood for a while:
/// that keeps the start quick, and the first game opens smoothly.
/// </summary>
sealed class RobotWorld(Scene scene)
{
    const float SecondsAhead = 5;

    FrameTask? building;
    Arena? arena;
    SimulatedRobot? body;

    public event Action? Built;

    public Scene Scene => scene;
    public bool IsBuilt => body is not null;
    public SimulatedRobot Body => body ?? Build().Body;
    public Arena Arena => arena ?? Build().Arena;

    public void OnLink(bool up)
    {
        building?.Stop();
        if (up && !IsBuilt) building = scene.Tasks.Run(BuildAhead());
    }

    IEnumerator<Wait> BuildAhead()
    {
        yield return Wait.Seconds(SecondsAhead);
        if (!IsBuilt) Build();
    }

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
