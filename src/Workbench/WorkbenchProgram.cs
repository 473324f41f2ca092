/*
 * Picks a developers' tool by its first name on the command line and turns its result into an exit
 * code. Drive reads a script from standard input and runs it with or without a window; the child
 * commands do one measurement or run in this process.
 */
using Engine;

namespace Wheelhouse.Workbench;

/// <summary>The developers' tools behind ./drive, ./shots and ./bench. Users get none of them.</summary>
static class WorkbenchProgram
{
    static int Main(string[] arguments)
    {
        // Exits with 0 for success, 1 for a tool that returned false and 2 for arguments that
        // could not be read.
        try { return Run(ToolOptions.Read(arguments)) ? 0 : 1; }
        catch (FormatException error)
        {
            Console.Error.WriteLine(error.Message);
            return 2;
        }
    }

    /// <summary>
    /// The patterns match the whole list: "drive extra" falls through to the exception, while shots
    /// and bench take any number of names.
    /// </summary>
    static bool Run(ToolOptions options) => options.Names switch
    {
        ["drive"] => Drive(options),
        ["shots", .. var names] => Shots.Take(options, names),
        ["bench", .. var names] => Bench.Run(options, names),
        [FrameBench.ChildCommand, var name] => FrameBench.MeasureHere(options, name),
        [Journey.ChildCommand, var profiles] => Journey.MeasureHere(options, profiles),
        [SoakProcess.Command, var seed, var minutes, var folder] => SoakProcess.RunHere(seed, minutes, folder),
        [BareWindow.ChildCommand] => BareWindow.ShowOnce(),
        _ => throw new FormatException("The tools are drive, shots and bench"),
    };

    /// <summary>Runs a script. Only one that takes pictures, or is to be watched, needs a window.</summary>
    static bool Drive(ToolOptions options)
    {
        // Input is read to its end before anything starts, since one "shot " line anywhere decides
        // whether a window is needed.
        string[] lines = options.Help ? ["help"] : Console.In.ReadToEnd().Split('\n');
        return options.Window || lines.Any(line => line.TrimStart().StartsWith("shot "))
            ? Session.InWindow(options, stage => new Script(Paced(stage.Start()), stage.Shot, Console.Out).Run(lines))
            : Session.WithoutWindow(options, use => new Script(Paced(use), null, Console.Out).Run(lines));

        Headless Paced(Headless use) => options.Live ? Live.Begin(use) : use;
    }
}
