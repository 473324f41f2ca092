/*
 * Gathers good inputs for the lab along three ways in: messages that web pages send, program files
 * brought from outside, and the lines that a running Python program says. A method first takes the
 * installation to the right place and sets up what its inputs refer to, then returns samples whose
 * local Feed hands a copy to the program and tells whether it was taken. The Feed functions
 * capture the page, identifiers and module found during that setup, so samples belong to the
 * installation they were made with.
 */
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>What the lab's pages and running programs say, and program files that the user brings.</summary>
sealed class LabReaders : IReaderList
{
    /// <summary>Makes every call once, and ends in an error.</summary>
    const string EveryCall = """
        global variable_count
        global list_places
        variable_count, list_places = 1, [1.5, 2]
        print("hello")
        robot.drive(0.1)
        robot.turn(10)
        robot.roll(0.2, 0.1, 5)
        robot.halt()
        robot.lead("gimbal")
        robot.look(5, 5)
        robot.look_at(robot.markers()[0]) if robot.markers() else robot.people()
        robot.fire(1)
        robot.lights(255, 0, 0, "head", True)
        robot.note(3, 0.1)
        robot.sound("ding")
        robot.wait(0.1)
        1 / 0
        """;

    static ZylLabManager Store => ZylLabManager.Instance;

    /// <summary>
    /// No pages are named for these readers, since the methods go to the lab themselves. Building
    /// the list runs none of them, as they need an installation.
    /// </summary>
    public IEnumerable<Reader> Readers => [new("page-messages", PageMessages), new("program-import", Imports), new("program-turns", Turns)];

    /// <summary>The messages of pages. Only a browser could write them, so they are listed here as the pages send them.</summary>
    static IEnumerable<Sample> PageMessages(Installation app)
    {
        // The seed decides both the module and the page that gets the messages. Seed 8 opens
        // Programs and uses page 0, seed 9 opens Course and uses page 1, and seed 14 opens
        // Programs but then loads the feedback page and uses that.
        LabPages.ToModule(app.Use, app.Seed % 2 == 0 ? "Programs" : "Course");
        if (app.Seed % 7 == 0)
            VirtualControlManager.Instance!.LoadWebPageWithType(WebPageType.FeedbackPage, 0, 0, 0, 0, app.Use.Scene.Root);
        UserSettings.ProductImprove.Value = true;   // so that usage figures are taken
        Steps.Robot.Get<ProgramsModule>().Python = new("none");   // a run ends at once; what Python says has a reader of its own
        // The feedback page was loaded last, so it is found at the end of the list.
        var page = app.Seed % 7 == 0 ? app.Browser.Pages[^1] : app.Browser.Pages[app.Seed % 2];
        // The blocks travel as one value of a query, so they are escaped. A bare & or = in them
        // would otherwise end the value early.
        string guid = Store.BlockProjects[0].GuidNum, blocks = Uri.EscapeDataString(Store.BlockProjects[0].ScratchDescription);
        string draft = $"pythonCode=print(1)&scratchDescription={blocks}&codeType=0&appMinVersion=1.0.0";
        // The downloadDsp message below asks for this path, and gets a project that the store
        // itself has encrypted.
        app.Web.Replaced["/shared.dsp"] = Encoding.UTF8.GetBytes(Store.EncryptedContentForProject(Store.BlockProjects[0]));
        string[] usual =
        [
            $"runBlock?guid={guid}&{draft}", $"saveDsp?guid={guid}&{draft}", $"goMenu?guid={guid}&{draft}", "stopBlock?", "getCarStatus?",
            "getScratchListData?", "getPythonListData?", $"setProgramType?guid={guid}&type=1", $"getProgramContent?guid={guid}",
            $"renameProgram?guid={guid}&title=Slalom", $"renameProgram?guid={guid}&title=Square", $"getRawDspContent?guid={guid}",
            "getDeviceFirmwareVersion?", $"saveGuideXml?guideName=square&scratchDescription={blocks}", "loadGuideXml?guideName=square",
            $"goGuideMenu?guideName=square&scratchDescription={blocks}", "getSystemInfo?", "playAudio?id=104",
            "getLang?", "getNotchHeight?", "resetNoviceGuide?", "resetNoviceProgram?", "getPassport?", "runInBackground?type=1",
            "bookConnectStatus?evt=f", "bookBattery?evt=f", "bookGamepad?evt=f", "bookWifiSignal?evt=f", "bookCarStatus?evt=f",
            "closeConnectionStatus?", "closeBattery?", "closeCarStatus?", "goProgramEditPage?", "toggleWebPageFullScreen?", "dspIntoLab?",
            "logEvent?eventId=lab&label=a", "logEventBegin?eventId=lab", "logEventEnd?eventId=lab&label=a", "debugLog?content=x&level=0",
        ];
        // These are marked as rare further down. One deletes the first Python project, for
        // example, which other samples may still want.
        string[] rare =
        [
            $"saveDsp?guid=&{draft}", $"saveFinishedGuideXml?guideName=Square&{draft}", $"shareProgram?guid={guid}", "connectCar?",
            $"deleteProgram?guid={Store.PythonProjects[0].GuidNum}", "downloadDsp?url=https%3A%2F%2Fwww.invalid%2Fshared.dsp",
        ];
        (string Path, string Json)[] figures =
            [("logEventWithDictionary", """{"step":"a","right":"true"}"""), ("logEventWithList", """{"type":"a","blocks":["b","c"]}""")];
        // The part before the question mark, so "runBlock?guid=..." gives "runBlock". Feed needs
        // the set because a changed copy can have a path that no page sends.
        HashSet<string?> paths =
            [.. usual.Concat(rare).Select(static message => message.Split('?')[0]), .. figures.Select(static one => one.Path)];
        return
        [
            .. usual.Select(Message), .. rare.Select(message => Message(message) with { IsRare = true }),
            .. figures.Select(one => new Sample(one.Path, Encoding.UTF8.GetBytes(one.Json), Feed)
            {
                Wrap = json => [.. Message($"{one.Path}?eventId=lab").Plain, .. "&dictionary="u8, .. json],
            }),
        ];

        Sample Message(string message) => new(message.Split('?')[0], Encoding.UTF8.GetBytes($"control://{message}&cb_id=reply"), Feed);

        bool Feed(byte[] bytes)
        {
            string address = Encoding.UTF8.GetString(bytes);
            // Scripts left from an earlier message could hold an error and would be counted
            // against this one.
            page.Scripts.Clear();
            page.Host.OnMessage(address);
            app.Use.Run();
            // Accepted means that the address still parses with the control scheme and a known
            // path, and that no script sent to the page reports an error code starting with 1 to
            // 9. Code 0 passes, and so does a message that gets no script at all.
            return new VirtualWebMessage(address) is { Scheme: "control", Path: var path } && paths.Contains(path)
                && !page.Scripts.Exists(static script => Regex.IsMatch(script, "\"error\":{\"code\":[1-9]"));
        }
    }

    /// <summary>A file that is opened with the program. The page lists what was taken in, makes it the skill and deletes it.</summary>
    static IEnumerable<Sample> Imports(Installation app)
    {
        LabPages.ToModule(app.Use, "Programs");
        // Single throws unless the scene holds exactly one receiver.
        var (receiver, page) = (app.Use.Scene.All<ZylDspReceiveController>().Single(), app.Browser.Pages[0]);
        string file = $"{app.Folder}/brought.dsp";
        // A copy of the identifiers from before the first import. Whatever is in the store beyond
        // these was brought in by Feed.
        string[] examples = [.. Store.ScratchProjectDictionary.Keys];
        // Changes are made to the raw content, and Wrap enciphers it afterwards, so a changed copy
        // still deciphers. Ordinal order keeps the samples in the same order under any culture.
        return Store.ScratchProjects.OrderBy(static program => program.Title, StringComparer.Ordinal).Select(program =>
            new Sample(program.Title, Encoding.UTF8.GetBytes(program.RawContent), Feed) { Wrap = Cipher.Program.Encipher });

        bool Feed(byte[] content)
        {
            Files.Replace(file, content, flush: false);
            receiver.RecerveDspCallBack(file);
            // No new identifier means that the file was refused.
            if (Store.ScratchProjectDictionary.Keys.Except(examples).FirstOrDefault() is not { } guid) return false;
            // The order matters: deletion comes last because the other three need the program, and
            // it brings the store back to the examples, so that the next copy's program is the one
            // found.
            foreach (string path in (string[])["getScratchListData", "getProgramContent", "setProgramType", "deleteProgram"])
                page.Host.OnMessage($"control://{path}?guid={guid}&type=1&cb_id=reply");
            app.Use.Run();
            page.Scripts.Clear();
            return true;
        }
    }

    /// <summary>The turns of a real run, given to the robot while another program waits and the lab shows its values.</summary>
    static IEnumerable<Sample> Turns(Installation app)
    {
        Catalog.Pages["LabValues"].Reach(app.Use);
        var programs = Steps.Robot.Get<ProgramsModule>();
        List<string> turns = [];
        // Collects the lines of one whole run. Listening ends once the program is idle, so the
        // list no longer grows when samples are made from it.
        programs.Python = programs.Python with { Heard = turns.Add };
        Start(EveryCall);
        app.Await(() => programs.State == ZylScratchState.Idle, 30);
        programs.Python = programs.Python with { Heard = null };
        // The last line heard comes from the end of the failed run, so it is drawn seldom. Equal
        // lines are merged, and an earlier one with the same text is rare too.
        return turns.Distinct().Select(turn => new Sample("turn", Encoding.UTF8.GetBytes(turn), Feed) { IsRare = turn == turns[^1] });

        void Start(string code)
        {
            Store.CurrentEditingProject = new() { PythonCode = code };
            ProgramWords.Start(Store.CurrentEditingProject);
            app.Use.Run(3);
        }

        bool Feed(byte[] line)
        {
            // An earlier copy may have ended the program, and a line needs a running one. This
            // program loops without end and declares the same two globals as the recorded one.
            if (programs.State == ZylScratchState.Idle) Start("global variable_count\nglobal list_places\nwhile True: robot.wait(86400)");
            if (!programs.Hear(Encoding.UTF8.GetString(line))) return false;
            app.Use.Run();
            return true;
        }
    }
}
