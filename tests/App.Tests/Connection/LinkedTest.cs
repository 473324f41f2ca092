using App.Tests.Frame;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;

namespace App.Tests.Connection;

/// <summary>The whole application in its menu, linked with the virtual robot.</summary>
public abstract class LinkedTest : FrameTest
{
    readonly List<string> told = [], said = [];

    protected VirtualDevice Robot => App.Robot;

    protected LinkedTest() => StartLinked();

    /// <summary>Starts the application anew on the same folder.</summary>
    protected void StartLinked()
    {
        Start(Wired.Whole);
        Robot.Heard += OnHeard;
        EventMachine.It.Sent += OnSent;
        Headless.Seconds(4);
        Forget();
    }

    protected void Push(ZylKeys key, string value)
    {
        Robot.Push(key, value.StartsWith('{') ? value : $$"""{"value":{{value}}}""");
        Headless.Run();
    }

    /// <summary>What the robot was told to be or to do since the last look, without the words that are not asked for.</summary>
    protected string[] Told(params string[] keys) => Take(told, keys);

    /// <summary>What was said on the bus since the last look.</summary>
    protected string[] Said(params string[] events) => Take(said, events);

    protected void Forget()
    {
        told.Clear();
        said.Clear();
    }

    /// <summary>Writes nothing down any more, since that takes memory.</summary>
    protected void StopListening()
    {
        Robot.Heard -= OnHeard;
        EventMachine.It.Sent -= OnSent;
    }

    void OnHeard(string line) => RobotOrders.Note(told, line);

    void OnSent(string name, object?[] values) => said.Add(string.Join(' ', values.Prepend(name)));

    static string[] Take(List<string> lines, string[] wanted)
    {
        string[] taken = [.. lines.Where(line => wanted.Length == 0 || wanted.Contains(line.Split(' ')[0]))];
        lines.Clear();
        return taken;
    }
}
