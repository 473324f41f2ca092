/*
 * Connects the page's block and Python editors with the store and the robot. Running, saving and
 * leaving for the menu all pass through SaveScratchContent, which either stores the draft or
 * answers the page with an error and returns null, so callers simply give up on null. A run saves
 * first, then uploads by guid. Script errors arrive separately as subscribed events, wait in
 * m_scriptExecuteResultParam, and go to the page in OnRunEnded.
 */
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Lab.Store.LABEventID;
using static Wheelhouse.Lab.Web.WebAckErrorType;
using static Wheelhouse.Lab.Web.WebViewSubscribeEventType;

namespace Wheelhouse.Lab.Web;

/// <summary>The page of the user's own programs. This part serves its editors.</summary>
public sealed partial class CodeModuleWebViewController(VirtualControlManager hub) : ProgramPageController(hub, "code", route: "")
{
    /// <summary>What an editor holds. The guid of a new program is empty.</summary>
    sealed record Draft(string PythonCode, string ScratchDescription, DspCodeType CodeType, string Guid, string AppMinVersion);

    /// <summary>
    /// Holds the latest script error of the current run. It is replaced when a run is requested and
    /// again after each report, so one run's error can't show up in the next one's result.
    /// </summary>
    ScriptExecuteResultParam m_scriptExecuteResultParam = new();

    protected override string ViewName => "CodeModuleWebView";
    protected override LabEnvironment Environment => Store.mLabEnvironment;
    protected override (string Run, string Stop) ErrorPrefix => ("", "");

    protected override void OnPageLoaded() => EventMachine.SendEvent(WebViewControlEventType.CodePageDidLoad);

    protected override void RegisterEvent()
    {
        base.RegisterEvent();
        WebViewSubscribeEventType[] channels = [CodePageTypeDidChanged, ScratchErrorInfo, OuputInfo,
            WebViewSubscribeEventType.OnReceiveDsp, WebViewSubscribeEventType.OnEnterProgramList];
        foreach (var channel in channels) SubscribeEvent(channel);
    }

    protected override void OnReceiveSubscribedEvent(WebViewSubscribeEventType channel, object?[] args)
    {
        // Both the channel and the shape of its arguments must match. A ScratchErrorInfo event
        // with fewer than three arguments, or whose second is no int, falls through to the base
        // class like any other channel.
        switch (channel, args)
        {
            case (CodePageTypeDidChanged, [DspCodeType type, ..]): OnChangeCodePageType(type); break;
            case (ScratchErrorInfo, [_, int line, var text, ..]): OnUpdateScratchErrorInfo(line, $"{text}"); break;
            default: base.OnReceiveSubscribedEvent(channel, args); break;
        }
    }

    protected override void OnRunEnded()
    {
        // Must come before the reset below, or the page would get an empty result.
        UpdateScriptExecuteResult();
        m_scriptExecuteResultParam = new();
    }

    protected override void OnRunBlock(VirtualWebMessage message)
    {
        if (ReadDraft(message) is not { } draft) return;
        m_scriptExecuteResultParam = new();
        // The draft is saved and acknowledged even when wanted is false; only the upload and the
        // start depend on it.
        WakeRobot(wanted =>
        {
            if (SaveScratchContent(message, draft) is not { } program)
            {
                // Nothing will be uploaded, so no run can end and bring the state back; it has to
                // be set here.
                if (wanted) UpdateState(LABScriptState.Complete);
                return;
            }
            Store.CurrentEditingProject = program;
            // The guid lets the page address a new program from now on, since its draft came with
            // an empty one.
            AckMessage(message, new VirtualWebAckRunBlockMessage(program.GuidNum));
            if (wanted) EventMachine.SendEvent(Event_UploadScratch, program.GuidNum, StartWhenUploaded(program));
        });
    }

    protected override void OnSaveDsp(VirtualWebMessage message)
    {
        // Success is acknowledged only here; both helpers have already answered the page when they
        // return null.
        if (ReadDraft(message) is { } draft && SaveScratchContent(message, draft) is not null) ackMessageIfNeeded(message);
    }

    protected override void OnGoMenu(VirtualWebMessage message) => Leave(message, save: () =>
    {
        // Without code or blocks there is nothing to save, so leaving goes on. ReadDraft isn't
        // used because it would answer with an error; here a missing guid means a new program and
        // a missing codeType becomes 0.
        if (message["pythonCode"] is not { } code || message["scratchDescription"] is not { } blocks) return true;
        string guid = message["guid"] ?? "";
        if (GetProjectFromMessage(message) is null && guid != "") return true;   // deleted meanwhile: nothing holds the user back
        var draft = new Draft(code, blocks, (DspCodeType)(message.Number("codeType") ?? 0), guid, message["appMinVersion"] ?? "");
        if (SaveScratchContent(message, draft) is not { } program) return false;
        // A skill is uploaded again so that the robot gets the saved text. The null stands where a
        // run passes StartWhenUploaded, so this upload starts nothing.
        if (Store.IsSkill(program)) EventMachine.SendEvent(Event_UploadScratch, program.GuidNum, null);
        return true;
    });

    void OnChangeCodePageType(DspCodeType type) =>
        Evaluate(PageScripts.CallWithText("routerGo", type == DspCodeType.Python ? "python" : "scratch"));

    /// <summary>The page learns of it when the run ends.</summary>
    void OnUpdateScratchErrorInfo(int line, string text) => m_scriptExecuteResultParam = new(1, line, text);

    void UpdateScriptExecuteResult() => Evaluate(PageScripts.Call("pythonCodeResult", m_scriptExecuteResultParam));

    /// <summary>Reads what an editor holds from a message. Null, with an error for the page, when a part is missing.</summary>
    Draft? ReadDraft(VirtualWebMessage message)
    {
        // All four parts must be present, but may be empty: an empty guid asks for a new program.
        // Only appMinVersion may be missing.
        if ((message["pythonCode"], message["scratchDescription"], message.Number("codeType"), message["guid"])
            is ({ } code, { } blocks, { } type, { } guid))
        {
            return new(code, blocks, (DspCodeType)type, guid, message["appMinVersion"] ?? "");
        }
        AckMessage(message, ArgumentIsMissing);
        return null;
    }

    /// <summary>Stores what an editor holds. Null, with an error for the page, when nothing was stored.</summary>
    ZylScratchProject? SaveScratchContent(VirtualWebMessage message, Draft draft)
    {
        bool isNew = draft.Guid == "";
        if ((isNew ? Store.NewProject() : Store.GetProjectByGuid(draft.Guid)) is not { } program)
        {
            AckMessage(message, GuidNotExist);
            return null;
        }
        // Taken before the first assignment, because the edits below go straight into the program
        // object that the store handed out.
        var revert = program.Checkpoint();
        program.PythonCode = draft.PythonCode;
        program.ScratchDescription = draft.ScratchDescription;
        program.CodeType = draft.CodeType;
        program.AppMinVersion = draft.AppMinVersion;
        if (!TrySave(message, program, isNew))
        {
            revert();   // or the program would open again as if it had been saved
            return null;
        }
        // Reached only after a successful save, so listeners don't refresh for a draft that was
        // reverted.
        EventMachine.SendEvent(Event_UpdateScratch, -1);
        return program;
    }
}
