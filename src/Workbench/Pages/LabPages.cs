using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Workbench;

/// <summary>What the application itself draws of the lab and the story. These pages need no browser.</summary>
public sealed class LabPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("Lab", ToLab),
        new("LabIntroduction", use => ToModule(use, "Introduction")),
        new("LabValues", use =>
        {
            ToSplit(use);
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
            use.Choose("ModuleCodeView/LabWorkPanel/CodePage/Right/FPVButtonRoot/FPVButton");
            CockpitPages.Circle(use);
        }),
        new("LabWithoutBrowser", use => ToModule(use, "Programs")) { Configuration = new { BrowserPath = "none" }, Walk = Walk.Never },
        new("StoryBar", ToStory),
    ];

    public static void ToLab(Headless use)
    {
        use.ToMenu();
        EnterLab(use);
    }

    /// <summary>From the menu.</summary>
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

    static void ToSplit(Headless use)
    {
        ToModule(use, "Programs");
        use.InFrame(() => EventMachine.SendEvent(VirtualControlEvent.toggleWebPageFullScreen));
        use.Seconds(0.5f);
    }
}
