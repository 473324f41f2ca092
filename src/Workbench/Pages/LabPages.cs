/*
 * Leads to the lab, the story bar, the simulator and the program list as the application draws
 * them. There are two ways in: ToLab, ToModule and ToStory click through from the menu, while
 * OpenWithHub puts a VirtualControlManager on an empty canvas, on which ToSimulator and ToList
 * build their views. ToSplit, DrawSquare and ToListAction carry these on to the states that
 * several pages share. The public methods also serve other page lists, so a change to their clicks
 * or waits reaches beyond this one.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Workbench;

/// <summary>What the application itself draws of the lab and the story. These pages need no browser.</summary>
public sealed class LabPages : IPageList
{
    public const string VideoButton = "ModuleCodeView/LabWorkPanel/CodePage/Right/FPVButtonRoot/FPVButton";

    public IEnumerable<Page> Pages =>
    [
        new("Lab", ToLab),
        new("LabIntroduction", use => ToModule(use, "Introduction")),
        new("LabValues", use =>
        {
            ToSplit(use);
            // The pushed message holds only indices and values. The name list_distances, which is
            // clicked at the end, occurs just in this code, so the project is set before the push.
            ZylLabManager.Instance.CurrentEditingProject = new() { PythonCode = "global variable_rounds\nglobal list_distances\n" };
            Steps.Robot.Push(Bridge.ZylKeys.ZylVyrmekSystemScratchState, """
                {"state":2,"variables":[{"index":1,"value":2}],"lists":[{"variableIndex":0,"value":1.5},{"variableIndex":1,"value":1.48},
                {"variableIndex":2,"value":1.52},{"variableIndex":3,"value":1.5},{"variableIndex":4,"value":0.7}]}
                """);
            use.Run(2);
            use.Choose("list_distances/Head");
        }),
        new("LabVideo", use =>
        {
            ToSplit(use);
            use.Choose(VideoButton);
            CockpitPages.Circle(use);
        }),
        new("LabVideoShrinking", use =>
        {
            ToSplit(use);
            use.Choose(VideoButton);
            use.Tap(Key.Escape);
            // Only four frames pass after Escape, so that the video is caught on its way and not
            // at rest.
            use.Run(4);
        }) { Walk = Walk.Once },
        new("LabWithoutBrowser", use => ToModule(use, "Programs")) { Configuration = new { BrowserPath = "none" }, Walk = Walk.Never },
        new("StoryBar", ToStory),
        new("LabProgramBar", use =>
        {
            var hub = OpenWithHub(use);
            hub.LoadWebPageWithType(WebPageType.CodePage, 0, 0, 0, 0, hub.Node);
            // The project is set before CodePage opens, so that its title is there from the first
            // frame.
            ZylLabManager.Instance.CurrentEditingProject = new() { Title = "Patrol the ring" };
            use.Scene.Open("CodePage", hub.Node);
            use.Run();
            use.Choose("RunOnCarButton");
        }),
        new("LabSimulator", DrawSquare),
        new("LabSimulatorBehind", use =>
        {
            DrawSquare(use);
            use.Choose("EyeToggle");
            use.Seconds(1);
        }) { Walk = Walk.Once },
        new("LabList", ToList),
        new("LabListSheet", use => ToListAction(use)),
        new("LabListRename", use => ToListAction(use, "EditPanel/Content/Rename")),
        new("LabListDelete", use => ToListAction(use, "EditPanel/Content/Delete")),
    ];

    public static void ToLab(Headless use)
    {
        use.ToMenu();
        EnterLab(use);
    }

    /// <summary>Enters the lab from the menu.</summary>
    public static void EnterLab(Headless use)
    {
        use.Click("ButtonEnterLAB");
        use.Seconds(2.5f);
    }

    /// <param name="card">Course, Programs or Introduction.</param>
    public static void ToModule(Headless use, string card)
    {
        ToLab(use);
        use.Choose($"EntrancePanel/Modules/{card}");
    }

    public static void ToStory(Headless use)
    {
        use.ToMenu();
        use.Click("More/Drama");
        use.Seconds(3.5f);
    }

    /// <summary>A hub on an empty page, as a view that shows a web page carries it.</summary>
    public static VirtualControlManager OpenWithHub(Headless use) =>
        use.Scene.Open("Ground", use.ToEmptyCanvas()).Add<VirtualControlManager>();

    public static void ToSimulator(Headless use)
    {
        // The page is opened before the controller's Instance is read, and the virtual robot is
        // connected last.
        use.Scene.Open("SimulatorPage", OpenWithHub(use).Node);
        UnRealController.Instance!.CreateConnect("VirtualRobot", "Simulator");
        use.Seconds(0.5f);
    }

    public static void ToList(Headless use)
    {
        var page = OpenWithHub(use).Node.AddChild("Programs");
        page.Fill();
        var store = ZylLabManager.Instance;
        foreach (string title in (string[])["First steps", "Slalom", "Follow and greet", "Patrol the ring"])
            store.RenameProject(store.NewProject(), title);
        // Done once all four projects exist. The index follows the store's own order, which need
        // not be the order of the titles above.
        store.SetSkillProjectType(store.BlockProjects[0], (int)ZylScratchProjectSkillType.FpvSkill);
        use.Scene.Open("LABListPanel", page);
        use.Seconds(0.5f);
    }

    /// <summary>
    /// Opens the sheet of the first row and then makes the given clicks in it. Without any clicks
    /// the sheet itself is the page, as in LabListSheet.
    /// </summary>
    static void ToListAction(Headless use, params string[] clicks)
    {
        ToList(use);
        use.Choose(["Row1/Background/EditBtn", .. clicks]);
    }

    /// <summary>
    /// Drives the simulated robot with the pen down along three sides: forward, right and back, 1.2
    /// seconds each. The colour and the start of drawing are sent first, since the track begins
    /// with the first move.
    /// </summary>
    static void DrawSquare(Headless use)
    {
        ToSimulator(use);
        var robot = UnRealController.Instance!;
        var pen = new VisualToolsAbstraction { mControl = robot };
        // %23 is the escaped number sign, so the colour reads #62EADD. Unescaped, the sign would
        // begin the address's fragment and cut the colour off from the query.
        pen.OnReceivedMessage(new("tools://setDrawColor?color=%2362EADD"));
        pen.OnReceivedMessage(new("tools://startDraw"));
        foreach (var (forward, right) in ((float, float)[])[(0.6f, 0), (0, 0.9f), (-0.6f, 0)])
        {
            robot.SendUnderpanMove(forward, right, 0);
            use.Seconds(1.2f);
        }
        // A move is in force until the next command, so the last side needs this stop before the
        // button is chosen.
        robot.SendUnderpanStop();
        use.Choose("RunOrStopToggle");
    }

    static void ToSplit(Headless use)
    {
        ToModule(use, "Programs");
        // The event carries no target state, so it is sent once, from the state in which the
        // module has just opened.
        use.InFrame(() => EventMachine.SendEvent(VirtualControlEvent.toggleWebPageFullScreen));
        use.Seconds(0.5f);
    }
}
