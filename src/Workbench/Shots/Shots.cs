using System.IO.Enumeration;
using Engine;
using Wheelhouse.Shell;

namespace Wheelhouse.Workbench;

/// <summary>Draws pages, and templates as they are written, into pictures, so that people can look at them side by side.</summary>
public static class Shots
{
    const string Folder = "out/shots";

    /// <param name="names">Pages or templates to draw, "Cockpit*" for all that begin so; everything when there are none.</param>
    public static bool Take(ToolOptions options, string[] names)
    {
        if (options.Help)
        {
            Console.WriteLine("./shots [NAME… | 'Cockpit*'] [--size 1024x768] [--language de]");
            Console.WriteLine($"A name is that of a template, or of a page: {string.Join(", ", Catalog.Pages.Keys)}");
            return true;
        }
        var library = WheelhouseApp.LoadTemplates();
        var parts = Catalog.Pages.Values.SelectMany(page => page.Parts);
        string[] templates = [.. library.Names.Except(SceneNames).Except(Catalog.Pages.Keys).Except(parts)];
        if (names.FirstOrDefault(name => !Catalog.Pages.Keys.Concat(templates).Any(known => Matches(name, known))) is { } unknown)
            throw new FormatException($"There is no template or page \"{unknown}\". The pages are {string.Join(", ", Catalog.Pages.Keys)}");
        return Session.InWindow(options, stage =>
        {
            int failed = Catalog.Pages.Values.Where(page => Wanted(page.Name)).Count(page => !TakePage(stage, page));
            TakeTemplates(stage, templates.Where(Wanted), library);
            return failed == 0;
        });

        bool Wanted(string known) => names.Length == 0 || names.Any(name => Matches(name, known));
    }

    public static IEnumerable<string> SceneNames => Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Resources", "Scenes"))
        .Select(file => Path.GetFileNameWithoutExtension(file));

    static bool Matches(string pattern, string name) => FileSystemName.MatchesSimpleExpression(pattern, name, ignoreCase: false);

    /// <summary>A page that can't be reached is drawn as far as it got, which mostly shows why.</summary>
    static bool TakePage(RemoteStage stage, Page page)
    {
        bool reached = true;
        try { page.Reach(stage.Start(page.Configuration)); }
        catch (HeadlessException error)
        {
            Console.Error.WriteLine($"{page.Name} can't be reached: {error.Message}");
            reached = false;
        }
        Save(stage, Path.Combine(Folder, $"{page.Name}.png"));
        return reached;
    }

    static void TakeTemplates(RemoteStage stage, IEnumerable<string> names, Templates library)
    {
        Headless? use = null;
        foreach (string name in names)
        {
            bool isView = library.Views.Contains(name);
            var sheet = Show(use ??= stage.Start(), name, isPiece: !isView);
            Save(stage, Path.Combine(Folder, "templates", $"{name}.png"));
            sheet.DestroyNow();
            // A view may have changed the rest of the program.
            if (isView) use = null;
        }
    }

    /// <summary>A template alone on the usual ground; a piece stands in the middle, and empty texts show their names.</summary>
    static Node Show(Headless use, string name, bool isPiece)
    {
        var sheet = use.Scene.Open("Ground", use.ToEmptyCanvas());
        var node = use.Scene.Open(name, sheet);
        use.Seconds(1);
        // An empty field shows its hint, which a name would cover.
        var inFields = node.GetAll<InputField>().SelectMany(field => field.Node.GetAll<Text>());
        foreach (var text in node.GetAll<Text>().Except(inFields).Where(text => text.Value == "")) text.Value = text.Node.Name;
        use.Run();
        if (isPiece) node.LocalPosition = new(-node.Corner - node.Size / 2, 0);
        return sheet;
    }

    static void Save(RemoteStage stage, string file)
    {
        Files.Replace(file, stage.Shot().ToPng());
        Console.WriteLine(file);
    }
}
