using Engine;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Workbench;

/// <summary>
/// A roam starts no browser. When a web page is pressed, this sends what one of the page's buttons would send at that moment.
/// </summary>
sealed class PageStandIn(RecordingBrowser browser, Random random, Journal journal)
{
    static readonly string[] programs =
    [
        "print('hello')", "1 / 0", "def start(:", "while True:\n    time.sleep(0.5)",
        "robot.drive(1)\nrobot.fire()",
    ];

    /// <summary>The page whose editor or lesson is open, and the program in it.</summary>
    (RecordingPage Page, string Guid)? editing;

    static ZylLabManager Store => ZylLabManager.Instance;

    /// <param name="leaves">Whether the user wants to get out.</param>
    public void Press(WebView view, bool leaves)
    {
        if (browser.Pages.Find(page => page.Host == view) is not { } page) return;
        string[] messages = view.Node.Name switch
        {
            "CodeModuleWebView" or "CourseModuleWebView" when editing?.Page == page => InEditor(page, leaves || random.OneIn(8)),
            "CodeModuleWebView" or "CourseModuleWebView" when !leaves && !random.OneIn(8) => InList(page, view.Node.Name),
            _ => leaves || random.OneIn(2) ? ["goHome"] : ["getSystemInfo", "getPassport"],
        };
        foreach (string message in messages)
        {
            journal.Step($"page sends {message.Split('?')[0]}");
            page.Host.OnMessage($"control://{message}{(message.Contains('?') ? '&' : '?')}cb_id=reply");
        }
    }

    /// <summary>What the pages were told would count as a growing heap.</summary>
    public void Forget()
    {
        foreach (var page in browser.Pages)
        {
            page.Scripts.Clear();
            page.Input.Clear();
        }
        if (editing is var (edited, _) && !browser.Pages.Contains(edited)) editing = null;
    }

    string[] InList(RecordingPage page, string name)
    {
        string guid = Store.ScratchProjects.Count == 0 || random.OneIn(4) ? "" : random.Pick(Store.ScratchProjects).GuidNum;
        if (name == "CodeModuleWebView" && guid != "" && random.OneIn(2))
        {
            return
            [
                random.Pick($"setProgramType?guid={guid}&type={random.Next(3)}", $"renameProgram?guid={guid}&title=Slalom",
                    $"deleteProgram?guid={guid}", $"shareProgram?guid={guid}", $"getRawDspContent?guid={guid}", "dspIntoLab"),
                "getScratchListData", "getPythonListData",
            ];
        }
        editing = (page, guid);
        page.Scripts.RemoveAll(static script => script.Contains(".state("));   // a new editor knows nothing of the last one's run
        return
        [
            name == "CodeModuleWebView" ? $"getProgramContent?guid={guid}" : "loadGuideXml?guideName=square",
            "bookConnectStatus?evt=link", "bookBattery?evt=battery", "bookCarStatus?evt=state", "toggleWebPageFullScreen",
        ];
    }

    string[] InEditor(RecordingPage page, bool leaves)
    {
        string draft = $"pythonCode={Uri.EscapeDataString(random.Pick(programs))}&scratchDescription=&codeType={(int)DspCodeType.Python}"
            + $"&guid={editing!.Value.Guid}&appMinVersion=1.0.0&guideName=square";
        if (leaves)
        {
            editing = null;
            return [$"{(page.Address.EndsWith("guide", StringComparison.Ordinal) ? "goGuideMenu" : "goMenu")}?{draft}", "closeCarStatus"];
        }
        return [random.OneIn(3) ? random.Pick("toggleWebPageFullScreen", $"saveDsp?{draft}", "playAudio?id=1") : RunButton(page, draft)];
    }

    /// <summary>What the run button sends: it follows what the page was told last about link and run.</summary>
    string RunButton(RecordingPage page, string draft)
    {
        if (Told("link") == '0') return "connectCar";
        if (Told("state") is '1' or '2') return "stopBlock";
        return Told("state") is '3' or '5' or '6' ? "getCarStatus" : $"runBlock?{draft}";

        char? Told(string function) => page.Scripts.FindLast(script => script.Contains($".{function}("))?.FirstOrDefault(char.IsDigit);
    }
}
