/*
 * Gives scripts the general words: some step frames or lead to a page, others print nodes and
 * events or save a picture. Text goes to the script's output, one line per node or event. Events
 * are turned into lines by Format as they are sent and wait in a queue until "bus" empties it;
 * BattleWords uses the same Format, so "await" matches the same text.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Words that let time pass, lead to a page, and print what the program shows and does.</summary>
sealed class FrameWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        var (use, output) = (script.Use, script.Output);
        Queue<string> events = [];
        // Formatting happens at sending, so a line shows the values as they were then, even if an
        // object changes before "bus" prints it.
        EventMachine.It.Sent += (name, values) => events.Enqueue(Format(name, values));
        return
        [
            new("menu", "from the start: answers the two questions and goes to the menu without an account", () => use.ToMenu()),
            new("page NAME", "from the start: goes to a page of ./shots, without its configuration values", (string name) =>
                (Catalog.Pages.GetValueOrDefault(name) ?? throw new FormatException($"there is no page \"{name}\"")).Reach(use)),
            new("online", "from here on there is a network", () => Outside.Current.IsOnline = static () => true),
            new("seconds N", "lets time pass", use.Seconds),
            new("frames N", "steps frames", use.Run),
            new("text PATH", "prints a node's text", (string path) => output.WriteLine(use.Text(path))),
            new("active PATH", "prints whether a node is shown", (string path) =>
                output.WriteLine(use.Find(path).Shown ? "true" : "false")),
            new("tree [PATH]", "prints the nodes below one", (string path = "") =>
                Tree(output, path == "" ? use.Scene.Root : use.Find(path))),
            new("shot FILE", "saves a picture of the screen", (string file) => Files.Replace(file, script.Shot().ToPng())),
            new("bus", "prints the events since the last time", () =>
            {
                while (events.TryDequeue(out string? line)) output.WriteLine(line);
            }),
        ];
    }

    /// <summary>
    /// Goes depth first and indents by two spaces a level, so a grandchild of the starting node
    /// gets four. Hidden nodes are marked and their children still listed.
    /// </summary>
    static void Tree(TextWriter output, Node node, int depth = 0)
    {
        string text = node.Get<Text>() is { } shown ? $" \"{shown.Value}\"" : "";
        output.WriteLine($"{new string(' ', 2 * depth)}{node.Name}{(node.Active ? "" : " (hidden)")}{text}");
        foreach (var child in node.Children) Tree(output, child, depth + 1);
    }

    /// <summary>An event as one line.</summary>
    internal static string Format(string name, object?[] values) => string.Join(' ', values.Select(Format).Prepend(name));

    /// <summary>
    /// A string is itself a sequence of characters, so it is kept out of the list case. Lists may
    /// nest: 1, null and a list of 2 and 3 give [1, null, [2, 3]]. The invariant culture writes 0.5
    /// the same on every machine, which keeps scripts that compare lines working.
    /// </summary>
    static string Format(object? value) => value switch
    {
        null => "null",
        IEnumerable list and not string => $"[{string.Join(", ", list.Cast<object?>().Select(Format))}]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
