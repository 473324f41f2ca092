using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Web;

/// <summary>Where web pages come from: with the program, or from a configured page server. No other page is ever loaded.</summary>
public static class PageSources
{
    public const string Workbench = "workbench.html";
    public const string LabFolder = "visual_programming/";
    public const string Feedback = LabFolder + "lead.html#/Feedback", Story = StoryFolder + "index.html";
    public const string BlockGuide = LabFolder + "blocks.html", PythonReference = LabFolder + "python.html";

    const string StoryFolder = "Drama/";
    const string TestServer = "pages-test", ExperienceServer = "pages-experience", DevelopmentServer = "pages-development";

    /// <summary>The address of a page that comes with the program, ready to be loaded.</summary>
    public static string Packaged(string page)
    {
        PageKit.Write();
        return Packaged(Common.GetPersistentDataPath, page);
    }

    /// <summary>The pages of a data folder that are opened in the system's browser.</summary>
    public static Uri[] Guides(string folder) => [new(Packaged(folder, BlockGuide)), new(Packaged(folder, PythonReference))];

    /// <summary>The page whose answer tells that the page servers can be reached; null when there is none.</summary>
    public static string? Probe => Server(TestServer) is { } server ? server + Workbench : null;

    /// <summary>The folder of an environment's pages on its server; null when it has none.</summary>
    public static string? ServerFolder(LabEnvironment environment) => environment switch
    {
        LabEnvironment.ExperienceEnvironment => Server(ExperienceServer),
        LabEnvironment.DevelopmentEnvironment => Server(DevelopmentServer),
        _ when Configuration.Current.DeveloperFolders.ElementAtOrDefault(environment - LabEnvironment.Developer1) is { } folder =>
            Server(DevelopmentServer) is { } server ? $"{server}{folder}/" : null,
        _ => null,
    };

    public static bool MayLoad(Uri address) =>
        IsPackaged(address) || ((string[])[TestServer, ExperienceServer, DevelopmentServer]).Any(name => IsBelow(address, Server(name)));

    /// <summary>
    /// Whether a page may have the user's token: not one that came over a connection on which anybody could have changed it.
    /// </summary>
    public static bool MayHaveToken(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && (IsPackaged(page) || page.Scheme == "https" && MayLoad(page));

    /// <summary>What all pages of the application run in.</summary>
    public static WebPageSetup Setup(string userAgent, bool transparent) =>
        new(Path.Combine(Common.GetPersistentDataPath, "Browser"), MayLoad)
        {
            Program = Configuration.Current.BrowserPath,
            Web = Outside.Current.Web,
            UserAgent = userAgent,
            Ground = transparent ? Color.Clear : Application.Current.Scene.Templates.Theme.Color("lab.pane"),
        };

    /// <summary>The address of a file in a data folder.</summary>
    public static string Packaged(string folder, string page)
    {
        string[] names = Path.GetFullPath(folder).Split(Path.DirectorySeparatorChar, StringSplitOptions.RemoveEmptyEntries);
        // A drive keeps its colon
        return $"file:///{string.Join('/', names.Select(Uri.EscapeDataString).Append(page)).Replace("%3A", ":")}";
    }

    static bool IsPackaged(Uri address) => address is { IsFile: true, Host: "" } && ((string[])[LabFolder, StoryFolder]).Any(folder =>
        Path.GetFullPath(address.LocalPath).StartsWith(Path.GetFullPath(Common.DataPath + folder), StringComparison.Ordinal));

    static bool IsBelow(Uri address, string? folder) =>
        folder is not null && address.AbsoluteUri.StartsWith(new Uri(folder).AbsoluteUri, StringComparison.Ordinal);

    static string? Server(string name) => Configuration.Current.HasHost(name) ? $"{Configuration.Current.Address(name)}/" : null;
}
