/*
 * Plays a script of text lines against the program behind a Headless. Run splits each line into a
 * command and its rest, and Do picks the case; a command without one goes to RobotCommands, which
 * shares the same output. The small parsers Path, Either and Number throw FormatException on
 * malformed words, and Run turns that into the failure line. Commands act on one running program
 * in the order written, so each builds on the state that the ones before it left.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Wheelhouse.Tools;

/// <summary>Uses the program by written commands, one a line, and answers on the output.</summary>
/// <param name="shot">Takes a picture of the screen; not needed by a script that takes none.</param>
sealed class Script(Headless use, Func<Bitmap>? shot, TextWriter output)
{
    readonly RobotCommands robot = new(output);

    /// <summary>Runs the commands up to the first that fails; false then, with its line and the reason on the output.</summary>
    public bool Run(IEnumerable<string> lines)
    {
        // Blank lines and comments count too, so the number reported is the one an editor shows.
        int number = 0;
        foreach (string line in lines)
        {
            number++;
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith('#')) continue;
            try
            {
                // The rest is cut from the line itself, not joined from the words, so spaces
                // inside it survive: "type a  b" types "a  b" with both spaces.
                Do(words[0], line.Trim()[words[0].Length..].Trim());
            }
            catch (Exception error) when (error is HeadlessException or FormatException or IOException)
            {
                output.WriteLine($"line {number}: {error.Message}");
                return false;
            }
        }
        return true;
    }

    void Do(string command, string rest)
    {
        switch (command)
        {
            case "menu": SignInWays.ToMenu(use); break;
            case "online": Outside.Current.IsOnline = static () => true; break;
            case "seconds": use.Seconds(Number(rest)); break;
            // The cast drops the fraction: "frames 2.9" runs 2.
            case "frames": use.Run((int)Number(rest)); break;
            case "click": use.Click(rest); break;
            // Path must come first among the arguments, since it fills finger, which the second
            // one reads.
            case "press": use.Press(Path(rest, out string finger), (int)Number(finger)); break;
            case "move": Move(rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)); break;
            case "release": use.Release((int)Number(rest)); break;
            case "key": Press(Path(rest, out string how), how); break;
            case "mouse": Turn(rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)); break;
            case "pad": Pad(rest.Split(' ', StringSplitOptions.RemoveEmptyEntries)); break;
            case "focus": Focus(rest); break;
            case "type": use.Type(rest); break;
            case "text": output.WriteLine(use.Text(rest)); break;
            case "active": output.WriteLine(use.Find(rest).Shown ? "true" : "false"); break;
            case "tree": Tree(rest.Length > 0 ? use.Find(rest) : use.Scene.Root, 0); break;
            // Has to stand before the plain "shot" case, which takes whatever this guard lets
            // pass.
            case "shot" when rest.Length == 0: throw new FormatException("shot takes the name of a file");
            case "shot": Files.Replace(rest, shot!().ToPng()); break;
            default:
                // False from the robot's commands means that they don't know the word either; the
                // exception then ends the script with the line's number.
                if (!robot.Do(command, rest)) throw new FormatException($"there is no command \"{command}\"");
                break;
        }
    }

    void Press(string name, string how)
    {
        // The key's name may be in any case, but "down" and "up" must be in small letters, since
        // Either compares exactly.
        if (!Enum.TryParse<Key>(name, ignoreCase: true, out var key)) throw new FormatException($"there is no key \"{name}\"");
        if (Either(how, "down", "up")) use.Scene.Input.Press(key);
        else use.Scene.Input.Release(key);
        // Lets the program take in the new state before the next command; otherwise a "down" and
        // an "up" on neighbouring lines could cancel out unseen.
        use.Run();
    }

    void Turn(string[] numbers)
    {
        if (numbers is not [var right, var up]) throw new FormatException("mouse takes pixels to the right and up");
        use.Scene.Input.Turn(new(Number(right), Number(up)));
        use.Run();
    }

    /// <summary>The gamepad is plugged in by its first use.</summary>
    void Pad(string[] words)
    {
        var input = use.Scene.Input;
        // Comes before the words are looked at, so even "unplug" or a malformed command first
        // plugs in a pad when there is none.
        if (input.Gamepads.Count == 0) input.GamepadFound(0, "Script");
        switch (words)
        {
            case ["unplug"]: input.GamepadLost(0); break;
            // An axis is tried before a button. A name that is an axis but has no number after it
            // fails in Number and doesn't go on to the button case.
            case [var name, var value] when Enum.TryParse(name, true, out PadAxis axis): input.Gamepad(0, axis, Number(value)); break;
            case [var name, var how] when Enum.TryParse(name, true, out PadButton button):
                input.Gamepad(0, button, Either(how, "down", "up"));
                break;
            default: throw new FormatException("pad takes an axis and its value, a button and down or up, or unplug");
        }
        use.Run();
    }

    void Focus(string how)
    {
        use.Scene.Input.Focus(Either(how, "on", "off"));
        use.Run();
    }

    /// <summary>
    /// Has three outcomes: with "down" and "up", the word "down" gives true, "up" gives false, and
    /// anything else, an empty word included, throws. Callers evaluate it before they touch the
    /// input, so a wrong word changes nothing there.
    /// </summary>
    static bool Either(string word, string yes, string no) =>
        word == yes || (word == no ? false : throw new FormatException($"it is {yes} or {no}, not \"{word}\""));

    void Move(string[] numbers)
    {
        if (numbers is not [var id, var right, var up]) throw new FormatException("move takes a pointer, and units to the right and up");
        use.Move((int)Number(id), new Vector2(Number(right), Number(up)));
    }

    /// <summary>
    /// Writes a node before its children, two spaces deeper for each level, so a grandchild of the
    /// starting node is indented by four. Inactive nodes are marked but still listed with all that
    /// is below them.
    /// </summary>
    void Tree(Node node, int depth)
    {
        string text = node.Get<Text>() is { } shown ? $" \"{shown.Value}\"" : "";
        output.WriteLine($"{new string(' ', 2 * depth)}{node.Name}{(node.Active ? "" : " (hidden)")}{text}");
        foreach (var child in node.Children) Tree(child, depth + 1);
    }

    /// <summary>Paths may hold spaces; the last word stands apart.</summary>
    static string Path(string rest, out string last)
    {
        // "Card/Big Button down" splits into "Card/Big Button" and "down". Without a space the
        // index is -1, so last becomes the whole text and the next line throws. Run has trimmed
        // the rest, so its last character is no space.
        int space = rest.LastIndexOf(' ');
        last = rest[(space + 1)..];
        return space < 0 ? throw new FormatException($"something is missing after \"{rest}\"") : rest[..space].Trim();
    }

    /// <summary>
    /// The invariant culture makes "0.5" mean one half whatever language the machine is set to.
    /// </summary>
    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number
        : throw new FormatException($"\"{text}\" is no number");
}
