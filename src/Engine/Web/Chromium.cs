using System.ComponentModel;
using System.Text.Json;

namespace Engine;

/// <summary>Runs pages in headless Chromium: one browser for all, from the first page until a moment after the last has gone.</summary>
public sealed class Chromium : IBrowser
{
    /// <summary>Giving the browser's memory back would hold up the page that opens now, and the user may come back at once.</summary>
    const float SecondsUnused = 1;

    static readonly string[] programs = ["chromium-headless-shell", "chromium", "google-chrome"];

    readonly List<ChromiumPage> pages = [];
    DevToolsPipe? pipe, ending;

    /// <summary>The browser's process; null while none runs.</summary>
    public int? ProcessId => pipe?.ProcessId;

    /// <summary>The file of a configured program, else of the first browser on the PATH; null when there is none.</summary>
    public static string? Find(string configured = "")
    {
        string[] folders =
            (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries);
        return (configured == "" ? programs : [configured])
            .SelectMany(program => folders.Select(folder => Path.Combine(folder, program))).FirstOrDefault(File.Exists);
    }

    public bool IsInstalled(WebPageSetup setup) => Find(setup.Program) is not null;

    public IWebPage Open(WebPageSetup setup, IWebPageHost host)
    {
        var page = new ChromiumPage(setup, host, closed => Remove(closed, host.Scene));
        pages.Add(page);
        try { page.Start(pipe ??= Start(setup, host.Scene)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or Win32Exception)
        {
            host.Scene.Post(() => page.Lose(error.Message));
        }
        return page;
    }

    public void WaitForEnd()
    {
        if (pages.Count == 0) End();
        ending?.WaitForEnd();
    }

    DevToolsPipe Start(WebPageSetup setup, Scene scene)
    {
        WaitForEnd();
        string program = Find(setup.Program) ?? throw new FileNotFoundException("No browser was found");
        if (Directory.Exists(setup.Profile)) Directory.Delete(setup.Profile, recursive: true);
        var started = new DevToolsPipe(scene, program, setup.Profile);
        started.Event += OnEvent;
        started.Died += () =>
        {
            End();
            foreach (var page in pages.ToArray()) page.Lose("The browser has ended");
        };
        started.Send(null, "Target.setDiscoverTargets", new { discover = true });
        started.Send(null, "Browser.setDownloadBehavior", new { behavior = "deny" });
        return started;
    }

    void OnEvent(string? session, string name, JsonElement details)
    {
        if (session is not null) pages.Find(page => page.Session == session)?.OnEvent(name, details);
        else if (name == "Target.detachedFromTarget")
            pages.Find(page => page.Session == details.Text("sessionId"))?.Lose("The page was closed");
        else if (name == "Target.targetCreated" && details.Member("targetInfo") is { } popUp && popUp.Text("openerId") is not null)
            pipe!.Send(null, "Target.closeTarget", new { targetId = popUp.Text("targetId") });
    }

    void Remove(ChromiumPage page, Scene scene)
    {
        pages.Remove(page);
        if (pages.Count == 0 && pipe is not null) scene.Tasks.Run(EndUnlessUsed());
    }

    IEnumerator<Wait> EndUnlessUsed()
    {
        yield return Wait.Seconds(SecondsUnused);
        if (pages.Count == 0) End();
    }

    void End()
    {
        if (pipe is null) return;
        pipe.Dispose();
        ending = pipe;
        pipe = null;
    }
}
