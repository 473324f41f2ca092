/*
 * Lets a script cut and restore the virtual robot's link, report values in its name, move its body
 * and read what it was sent. Words subscribes a queue to the robot when the list is built, and
 * "sent" empties that queue, so each line is printed once.
 */
using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>Words for the virtual robot's link and what goes over it.</summary>
sealed class RobotWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        var robot = Steps.Robot;
        Queue<string> sent = [];
        // Subscribing here rather than in "sent" keeps what arrives before that word is first
        // used.
        robot.Heard += sent.Enqueue;
        return
        [
            new("robot link", "brings the link back", () => robot.Restore()),
            new("robot drop", "cuts the link", () => robot.Drop()),
            new("robot push KEY JSON", "has the robot report a value", (ZylKeys key, string json) => robot.Push(key, json)),
            new("robot place X Z TURN", "puts the robot down, in metres from the arena's middle and degrees",
                (float x, float z, float turn) => robot.Body.PlaceAt(new("", x, z, turn))),
            new("sent", "prints what reached the robot since the last time", () =>
            {
                while (sent.TryDequeue(out string? line)) script.Output.WriteLine(line);
            }),
        ];
    }
}
