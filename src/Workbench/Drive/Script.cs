using Engine;

namespace Wheelhouse.Workbench;

/// <summary>Uses the program by written commands, one a line, and answers on the output.</summary>
public sealed class Script
{
    readonly Func<Bitmap>? shot;
    readonly Word[][] areas;

    /// <param name="shot">Takes a picture of the screen; not needed by a script that takes none.</param>
    public Script(Headless use, Func<Bitmap>? shot, TextWriter output)
    {
        (Use, this.shot, Output) = (use, shot, output);
        Word help = new("help", "lists these commands", PrintHelp);
        areas = [[help], .. Catalog.Create<IWordList>().Select(list => list.Words(this).ToArray())];
    }

    public Headless Use { get; }
    public TextWriter Output { get; }

    public Bitmap Shot() => shot?.Invoke() ?? throw new HeadlessException("pictures need a line that begins with \"shot\", or --window");

    /// <summary>Runs the commands up to the first that fails; false then, with its line and the reason on the output.</summary>
    public bool Run(IEnumerable<string> lines)
    {
        foreach (var (index, line) in lines.Select(line => line.Trim()).Index())
        {
            if (line is "" or ['#', ..]) continue;
            try { RunLine(line); }
            catch (Exception error) when (error is HeadlessException or FormatException or IOException)
            {
                Output.WriteLine($"line {index + 1}: {error.Message}");
                return false;
            }
        }
        return true;
    }

    /// <summary>Runs a line. Of the words that it begins with, the one with the longest name that fits its arguments runs.</summary>
    void RunLine(string line)
    {
        string first = line.Split(' ')[0];
        Word[] related = [.. areas.SelectMany(words => words).Where(word => word.Name.Split(' ')[0] == first)];
        if (related.Length == 0) throw new FormatException($"there is no command \"{first}\"; \"help\" lists them");
        if (!related.Where(word => word.Begins(line)).OrderByDescending(word => word.Name.Length).Any(word => word.TryRun(line)))
            throw new FormatException($"\"{line}\" doesn't fit {string.Join(", ", related.Select(word => $"\"{word.Usage}\""))}");
    }

    void PrintHelp()
    {
        int width = areas.SelectMany(words => words).Max(word => word.Usage.Length) + 2;
        foreach (var words in areas)
        {
            foreach (var word in words) Output.WriteLine(word.Usage.PadRight(width) + word.Description);
            Output.WriteLine();
        }
    }
}
