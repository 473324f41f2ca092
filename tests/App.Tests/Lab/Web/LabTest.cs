using System.Text.RegularExpressions;
using App.Tests.Connection;
using Engine;
using Wheelhouse.Lab.Store;
using Wheelhouse.Workbench;

namespace App.Tests.Lab;

/// <summary>The lab with pages that run nothing: the test sends their messages, and reads the scripts that they get.</summary>
public abstract class LabTest : LinkedTest
{
    protected const string Ack = """f({"error":{"code":0},"data":null})""";

    protected List<RecordingPage> Pages => ((RecordingBrowser)App.Browser!).Pages;

    /// <summary>The one that was opened last.</summary>
    protected RecordingPage Page { get; set; } = null!;

    protected static ZylLabManager Store => ZylLabManager.Instance;

    /// <param name="card">Programs or Course.</param>
    protected void Open(string card = "Programs")
    {
        if (Pages.Count == 0) LabPages.EnterLab(Headless);
        Headless.Choose($"EntrancePanel/Modules/{card}");
        Page = Pages.Single(page => page.SendsPictures);
        Scripts();
    }

    /// <summary>Sends a message, and gives the scripts that follow within three frames.</summary>
    protected string[] Send(string message, int frames = 3)
    {
        Page.Scripts.Clear();
        Page.Host.OnMessage(message.Contains("://") ? message : $"control://{message}");
        Headless.Run(frames);
        return Scripts();
    }

    /// <summary>Those since the last look, without the "jsbridge." and ";" around each.</summary>
    protected string[] Scripts()
    {
        string[] scripts = [.. Page.Scripts.Select(script => Regex.Replace(script, @"\Ajsbridge\.|;\z", ""))];
        Page.Scripts.Clear();
        return scripts;
    }

    protected static string Error(int code) => $$"""f({"error":{"code":{{code}}},"data":null})""";

    /// <summary>The arguments by which an editor hands over a Python program.</summary>
    protected static string Draft(string code, string guid = "") =>
        $"cb_id=f&pythonCode={Uri.EscapeDataString(code)}&scratchDescription=&codeType=1&guid={guid}";

    protected ZylScratchProject Saved(string code)
    {
        Assert.Equal([Ack], Send($"saveDsp?{Draft(code)}"));
        return Store.ScratchProjects[0];
    }
}
