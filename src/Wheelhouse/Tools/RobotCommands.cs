using System.Collections;
using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;

namespace Wheelhouse.Tools;

/// <summary>
/// The commands of a script about the robot: link, drop and push act on it, "sent" and "bus" print what reached it
/// and what was said on the bus since the last time.
/// </summary>
sealed class RobotCommands
{
    readonly VirtualDevice robot = (VirtualDevice)Outside.Current.Device!;
    readonly List<string> sent = [], events = [];
    readonly TextWriter output;

    public RobotCommands(TextWriter output)
    {
        this.output = output;
        robot.Heard += sent.Add;
        EventMachine.It.Sent += (name, values) => events.Add(string.Join(' ', values.Select(Text).Prepend(name)));
    }

    /// <summary>False for a command that isn't one of these.</summary>
    public bool Do(string command, string rest)
    {
        switch (command)
        {
            case "robot": Use(rest.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries)); return true;
            case "sent": Print(sent); return true;
            case "bus": Print(events); return true;
            default: return false;
        }
    }

    void Use(string[] words)
    {
        switch (words)
        {
            case ["link"]: robot.Restore(); break;
            case ["drop"]: robot.Drop(); break;
            case ["push", var name, var json]: robot.Push(Key(name), json); break;
            default: throw new FormatException("robot takes link, drop, or push with a key and its JSON");
        }
    }

    static ZylKeys Key(string name) =>
        Enum.TryParse(name, out ZylKeys key) ? key : throw new FormatException($"there is no key \"{name}\"");

    void Print(List<string> lines)
    {
        foreach (string line in lines) output.WriteLine(line);
        lines.Clear();
    }

    static string Text(object? value) => value switch
    {
        null => "null",
        IEnumerable list and not string => $"[{string.Join(", ", list.Cast<object?>().Select(Text))}]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
