/*
 * Runs the course's programs and keeps its guides. OnRunBlock wakes the robot, holds on to the
 * page's message and hands the code to SaveCourseContent, which uploads it in a project outside
 * the store. OnRunEnded then answers that message, unless the run was stopped by hand or the
 * connection is gone. Guides take a separate path through SaveGuide and OnLoadGuide, and a
 * finished one becomes a stored program.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Web;

/// <summary>The page of the course. Its programs run without being stored; its work and progress are kept as guides.</summary>
public sealed class CourseModuleWebViewController(VirtualControlManager hub) : ProgramPageController(hub, "course", route: "#/guide")
{
    /// <summary>
    /// The message that started the course's program. It is answered only when the program ends by itself: that is how the page knows that
    /// a step was played through.
    /// </summary>
    VirtualWebMessage? m_runBlockMsg;

    /// <summary>
    /// Set by StopCode and cleared when the next run begins; while set, OnRunEnded doesn't answer
    /// the page.
    /// </summary>
    bool m_manualStopExecute;

    protected override string ViewName => "CourseModuleWebView";
    protected override LabEnvironment Environment => Store.mCourseEnvironment;
    protected override (string Run, string Stop) ErrorPrefix => ("Course ", "Course: ");

    public static void deleteCourseProject()
    {
        if (Store.CurrentEditingProject is { } program) Store.DeleteProject(program);
    }

    protected override void OnPageLoaded() => EventMachine.SendEvent(WebViewControlEventType.CoursePageDidLoad);

    protected override void OnConnectionTypeChanged(WebViewConnectionType type)
    {
        // Forgets the run, so that its end isn't taken for a played step even if the connection is
        // back by then.
        if (type == WebViewConnectionType.NotConnected) m_runBlockMsg = null;
    }

    protected override void OnRunBlock(VirtualWebMessage message)
    {
        if (message["pythonCode"] is not { } code || message["scratchDescription"] is not { } blocks) return;
        // Drops the previous run's message before waking the robot; if that run ends meanwhile, or
        // this one isn't wanted, there is nothing to answer.
        m_runBlockMsg = null;
        WakeRobot(wanted =>
        {
            if (!wanted) return;
            m_runBlockMsg = message;
            m_manualStopExecute = false;
            mController.SetUpMarkers(MarkerLayout.Lab);
            SaveCourseContent(code, blocks);
        });
    }

    protected override void OnRunEnded()
    {
        if (m_runBlockMsg is { } message && !m_manualStopExecute && CurrentConnectType != WebViewConnectionType.NotConnected)
            ackMessageIfNeeded(message);
        // Cleared whether or not it was answered, so a second end event can't acknowledge the same
        // message again.
        m_runBlockMsg = null;
    }

    protected override bool StopCode(Action<bool>? sent)
    {
        // Set before the base class stops the code, so that an end reported during that call
        // already counts as manual.
        m_manualStopExecute = true;
        if (!base.StopCode(sent)) return false;
        UpdateState(LABScriptState.Stopping);   // also when the page is leaving
        return true;
    }

    protected override void OnGoGuideMenu(VirtualWebMessage message) =>
        Leave(message, save: () => TryWrite(message, () => SaveGuide(message)));

    protected override void OnSaveGuide(VirtualWebMessage message)
    {
        SaveGuide(message);
        ackMessageIfNeeded(message);
    }

    protected override void OnLoadGuide(VirtualWebMessage message)
    {
        if (message["guideName"] is { } name)
        {
            // A fresh project takes the place of whatever was open. As it isn't in the store,
            // SaveCourseContent will reuse it for the guide's runs.
            Store.CurrentEditingProject = new();
            Evaluate(PageScripts.LoadWorkspace(Store.GetGuideWithName(name)));
        }
        ackMessageIfNeeded(message);
    }

    protected override void OnSaveFinishedGuideXml(VirtualWebMessage message)
    {
        // Unlike in the code page's drafts, appMinVersion is required here too.
        if ((message["guideName"], message["scratchDescription"], message["appMinVersion"], message["pythonCode"])
            is not ({ } name, { } blocks, { } version, { } code))
        {
            AckMessage(message, WebAckErrorType.ArgumentIsMissing);
            return;
        }
        var program = Store.NewProject();
        program.Title = Store.GetUnusedTitle(name, program.GuidNum);
        program.ScratchDescription = blocks;
        program.AppMinVersion = version;
        program.PythonCode = code;
        TrySave(message, program, isNew: true);
    }

    static void SaveGuide(VirtualWebMessage message)
    {
        // Without a name or blocks nothing is written, and the caller isn't told.
        if (message["guideName"] is { Length: > 0 } name && message["scratchDescription"] is { } blocks)
            Store.SaveGuideWithName(name, blocks);
    }

    void SaveCourseContent(string code, string blocks)
    {
        // One of the user's own programs may still be open from the other page
        if (Store.CurrentEditingProject is not { } program || Store.GetProjectByGuid(program.GuidNum) is not null)
            Store.CurrentEditingProject = program = new();
        program.PythonCode = code;
        program.ScratchDescription = blocks;
        // Sends the project itself, where the code page sends a guid: this one isn't in the store
        // and couldn't be looked up there.
        EventMachine.SendEvent(LABEventID.Event_UploadScratchWithProject, program, StartWhenUploaded(program));
    }
}
