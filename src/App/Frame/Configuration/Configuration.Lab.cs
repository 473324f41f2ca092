namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The Chromium that shows the lab's pages; empty to look for one on the PATH.</summary>
    public string BrowserPath => Value("");

    /// <summary>The folders of up to three developers on the page server "pages-development".</summary>
    public string[] DeveloperFolders => Value<string[]>([]);
}
