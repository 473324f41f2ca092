using Engine;
using Engine.Desktop;
using Engine.Fonts;
using Wheelhouse.Frame;
using Wheelhouse.Tools;

namespace Wheelhouse;

/// <summary>Puts the parts together: the window with the application in it, or one of the tools that use the application.</summary>
static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["--make-sounds", var folder]) return SoundMaker.Run(folder);
        Options options;
        try { options = Options.Read(arguments); }
        catch (FormatException error)
        {
            Console.Error.WriteLine(error.Message);
            return 2;
        }
        return options.Words switch
        {
            [] => DesktopWindow.Run(new("Wheelhouse", options.Width, options.Height),
                window => Start(options, new() { Fonts = Fonts, Window = window }).Scene),
            ["drive"] => Drive(options) ? 0 : 1,
            ["shots", .. var names] => Session.Drawn(options, (use, shot) => Shots.Take(use, shot, names, "out/shots")) ? 0 : 1,
            [var word, ..] => Unknown(word),
        };
    }

    public static FontFolder Fonts => new(Console.Error.WriteLine);

    public static Application Start(Options options, Platform platform) => WheelhouseApp.Start(platform, options.Data);

    /// <summary>Only a script that takes pictures, or is to be watched, needs a window.</summary>
    static bool Drive(Options options)
    {
        string[] lines = Console.In.ReadToEnd().Split('\n');
        return options.Window || lines.Any(line => line.TrimStart().StartsWith("shot "))
            ? Session.Drawn(options, (use, shot) => new Script(use, shot, Console.Out).Run(lines))
            : Session.Silent(options, use => new Script(use, null, Console.Out).Run(lines));
    }

    static int Unknown(string word)
    {
        Console.Error.WriteLine($"There is no tool \"{word}\"");
        return 2;
    }
}
