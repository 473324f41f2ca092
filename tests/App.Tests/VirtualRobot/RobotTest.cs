using App.Tests.Frame;
using Wheelhouse.Bridge;
using Wheelhouse.Virtual;

namespace App.Tests.Virtual;

/// <summary>An application with the virtual robot behind its bridge. The robot links half a second after the start.</summary>
public abstract class RobotTest : FrameTest
{
    protected VirtualDevice Robot => App.Robot;
    protected ZylCommandController Keys { get; private set; } = null!;

    /// <summary>What was heard of keys, in order.</summary>
    protected List<string> Heard { get; } = [];

    protected RobotTest() => StartRobot();

    /// <summary>Starts anew on the same folder.</summary>
    protected void StartRobot()
    {
        Start(Wired.BareWithRobot);
        Scene.Root.Add<ZylDeviceBridge>();
        Keys = Scene.Root.Add<ZylCommandController>();
        Scene.Root.Add<ZylConnectionController>();
    }

    protected void Hear(ZylResult result) => Heard.Add($"{result.Key} {(result.Succeeded ? result.Value : result.ErrorCode)}");

    /// <summary>Lets a frame pass in which everything arrives that was told, and gives what was heard since the last look.</summary>
    protected string[] Listen()
    {
        Headless.Run();
        string[] heard = [.. Heard];
        Heard.Clear();
        return heard;
    }
}
