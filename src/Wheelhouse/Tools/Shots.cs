using Engine;
using Wheelhouse.Shell;

namespace Wheelhouse.Tools;

/// <summary>Draws pages, and templates as they are written, into pictures, so that people can look at them side by side.</summary>
static class Shots
{
    const string Folder = "out/shots";

    /// <param name="names">Pages or templates to draw; all when there are none.</param>
    public static bool Take(Puppet puppet, Options options, IReadOnlyCollection<string> names)
    {
        var known = WheelhouseApp.LoadTemplates();
        var scenes = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Resources", "Scenes"))
            .Select(Path.GetFileNameWithoutExtension);
        string[] templates = [.. known.Names.Where(name => !scenes.Contains(name) && !Pages.All.ContainsKey(name))];
        if (names.Except(Pages.All.Keys).Except(templates).FirstOrDefault() is { } unknown)
        {
            Console.Error.WriteLine($"There is no template or page \"{unknown}\". The pages are {string.Join(", ", Pages.All.Keys)}");
            return false;
        }
        foreach (var (name, reach) in Pages.All.Where(page => Wanted(page.Key)))
        {
            reach(puppet.Start(options.Width, options.Height));
            Save(puppet, Path.Combine(Folder, $"{name}.png"));
        }
        Headless? use = null;
        foreach (string name in templates.Where(Wanted))
        {
            var sheet = Show(use ??= puppet.Start(options.Width, options.Height), name, isPiece: !known.Views.Contains(name));
            Save(puppet, Path.Combine(Folder, "templates", $"{name}.png"));
            sheet.DestroyNow();
            // A view may have told the rest of the program things.
            if (known.Views.Contains(name)) use = null;
        }
        return true;

        bool Wanted(string name) => names.Count == 0 || names.Contains(name);
    }

    /// <summary>A template alone on the usual ground; a piece stands in the middle, and empty texts show their names.</summary>
    static Node Show(Headless use, string name, bool isPiece)
    {
        var sheet = use.Scene.Open("Ground", Pages.ToEmpty(use));
        var node = use.Scene.Open(name, sheet);
        use.Seconds(1);
        foreach (var text in node.GetAll<Text>().Where(text => text.Value == "")) text.Value = text.Node.Name;
        use.Run();
        if (isPiece) node.LocalPosition = new(-node.Corner - node.Size / 2, 0);
        return sheet;
    }

    static void Save(Puppet puppet, string file)
    {
        Files.Replace(file, puppet.Shot().ToPng());
        Console.WriteLine(file);
    }
}
