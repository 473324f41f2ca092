using System.Net;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Services;
using static Wheelhouse.Lab.Web.LABScriptState;
using static Wheelhouse.Lab.Web.WebViewSubscribeEventType;

namespace Wheelhouse.Lab.Web;

/// <summary>
/// A page that runs programs on the robot. A run wakes the robot, uploads the program, waits for the robot to confirm that,
/// and starts it; from then on the robot's reports decide the state.
/// </summary>
/// <param name="name">Of the page, in the log.</param>
/// <param name="route">What follows the workbench's address.</param>
public abstract class ProgramPageController(VirtualControlManager hub, string name, string route) : BaseWebViewController
{
    const float ProbeSeconds = 1;

    /// <summary>The guid and sign with which a program went to the robot.</summary>
    protected sealed record Upload(string Guid, string Sign);

    /// <summary>Counts runs and their cancellations, so that a late answer to an earlier one is known as such.</summary>
    int attempt;

    /// <summary>The program that is to be started when the robot has it, and the one that was started and has not ended.</summary>
    Upload? awaited, started;

    /// <summary>Answers the message by which the page wants to leave, once the program has ended.</summary>
    Action? OnGoMenuCallBack;

    protected LABScriptState m_currentScriptState = Complete;

    /// <summary>What the robot reported as executing last; null between runs.</summary>
    protected string? m_runningScriptGuid;

    protected static ZylLabManager Store => ZylLabManager.Instance;

    protected abstract LabEnvironment Environment { get; }

    /// <summary>What the page's errors begin with in the log.</summary>
    protected abstract (string Run, string Stop) ErrorPrefix { get; }

    public override void Uninitialize()
    {
        AbandonRun();
        base.Uninitialize();
    }

    protected override void RegisterEvent()
    {
        SubscribeEvent(ScratchDidUpload);
        SubscribeEvent(ScratchBlockState);
        SubscribeEvent(ToastInfo);
    }

    protected override void LoadUrl()
    {
        if (PageSources.ServerFolder(Environment) is { } server && PageSources.Probe is { } probe) LoadUrlAsync(server, probe);
        else LoadFrom(null);
    }

    protected override void OnPageLost()
    {
        AbandonRun();
        base.OnPageLost();
    }

    protected override void OnReceiveSubscribedEvent(WebViewSubscribeEventType channel, object?[] args)
    {
        base.OnReceiveSubscribedEvent(channel, args);
        switch (channel, args)
        {
            case (RobotConnection, [bool connected, ..]): OnRobotConnect(connected); break;
            case (ScratchBlockState, [ZylScratchState state, var guid, var block, ..]):
                OnUpdateScratchBlockState(state, guid as string, block as string, args.ElementAtOrDefault(5) as int? ?? 0);
                break;
            case (ScratchDidUpload, [bool uploaded, string guid, ..]): OnScratchDidUpload(uploaded, guid); break;
        }
    }

    protected override void OnGetCarStatus(VirtualWebMessage message) =>
        AckParsed(message, new VirtualWebAckGetCarStatusMessage(m_currentScriptState));

    protected override void OnStopBlock(VirtualWebMessage message)
    {
        if (StopCode(OnStopSent)) UpdateState(Stopping);
        ackMessageIfNeeded(message);
    }

    /// <summary>Begins a run.</summary>
    /// <param name="proceed">Runs when the robot is awake. It is told whether the run is still wanted.</param>
    protected void WakeRobot(Action<bool> proceed)
    {
        int own = ++attempt;
        UpdateState(Uploading);
        mController.SetLowPowerConsumptionEnterOrExit(isEnter: false, _ => proceed(attempt == own));
    }

    /// <summary>Has the program started as soon as the robot confirms its upload.</summary>
    /// <returns>The callback for that upload.</returns>
    protected Action<bool> StartWhenUploaded(ZylScratchProject program)
    {
        var upload = awaited = new(program.GuidNum, program.Sign);
        return written =>
        {
            if (written || !ReferenceEquals(awaited, upload)) return;
            Debuger.LogError($"{ErrorPrefix.Run}OnRunBlock:uploadCodeCallBack: upload fail");
            awaited = null;
            UpdateState(Complete);
        };
    }

    /// <summary>Stops what runs, or is about to. True when a command went out that the robot's next idle report completes.</summary>
    protected virtual bool StopCode(Action<bool>? sent)
    {
        if (m_currentScriptState == Stopping) return false;
        if (m_currentScriptState == Complete)
            Debuger.LogError($"StopCode，此时的状态是：{m_currentScriptState}，但是却接受到了StopCode的指令");
        if (m_currentScriptState == Complete || !m_didEnterExecute && m_currentScriptState is Uploading or None)
        {
            AbandonRun();
            UpdateState(Complete);
            return false;
        }
        if (m_runningScriptGuid is not { } guid
            || (started?.Guid == guid ? started.Sign : Store.GetProjectByGuid(guid)?.Sign) is not { } sign)
        {
            return false;
        }
        bool stopping = hub.StopCode(guid, sign, sent);
        Evaluate(PageScripts.Call("resetStepUi"));
        return stopping;
    }

    /// <summary>The page leaves its editor. A skill may run on; the page's own program must end first.</summary>
    /// <param name="save">False when it has failed and answered the message itself.</param>
    protected void Leave(VirtualWebMessage message, Func<bool> save)
    {
        OnGoMenuCallBack = null;
        if (!MayLeave) StopCode(null);
        if (!save()) return;
        if (MayLeave) ackMessageIfNeeded(message);
        else OnGoMenuCallBack = () => ackMessageIfNeeded(message);
        Store.CurrentEditingProject = new();
    }

    /// <summary>Stores a program. A new one that can't be written doesn't stay in the list.</summary>
    protected bool TrySave(VirtualWebMessage message, ZylScratchProject program, bool isNew)
    {
        if (TryWrite(message, () => Store.SaveProject(program))) return true;
        if (isNew) Store.ScratchProjectDictionary.Remove(program.GuidNum);
        return false;
    }

    protected void UpdateState(LABScriptState state)
    {
        if (state == Running && m_currentScriptState is Stopping or CustomSkillRunning or OfflineSkillRunning) return;
        Push(ScratchExecutionState, (int)state);
        if (state == m_currentScriptState) return;
        Debuger.Log($"lab:{name}----->UpdateState:{state}");
        m_currentScriptState = state;
    }

    /// <summary>The robot has reported the end of a program that it had been executing.</summary>
    protected abstract void OnRunEnded();

    /// <summary>Loads from a page server if the probe is answered, else the packaged page.</summary>
    void LoadUrlAsync(string server, string probe) => ZylHttpService.Send(new(HttpMethod.Get, probe), ProbeSeconds, work =>
        LoadFrom(work is { Error: null, Result.Status: HttpStatusCode.OK } ? server : null));

    void LoadFrom(string? folder) =>
        m_webView!.LoadURL((folder ?? PageSources.Packaged(PageSources.LabFolder)) + PageSources.Workbench + route);

    bool m_didEnterExecute => m_runningScriptGuid is not null;

    bool MayLeave => m_currentScriptState is Complete or CustomSkillRunning or OfflineSkillRunning;

    void CancelStart()
    {
        attempt++;
        awaited = null;
    }

    /// <summary>Ends a run at whatever stage it is, without waiting for the robot.</summary>
    void AbandonRun()
    {
        CancelStart();
        if (started is { } program) hub.StopCode(program.Guid, program.Sign, null);
        started = null;
    }

    void OnRobotConnect(bool connected)
    {
        if (connected) return;
        CancelStart();
        OnIdle();
    }

    void OnScratchDidUpload(bool uploaded, string guid)
    {
        Debuger.Log($"lab:{name}----->OnScratchDidUpload:{uploaded} {guid}");
        if (awaited is not { } program || program.Guid != guid) return;
        awaited = null;
        if (!uploaded)
        {
            UpdateState(Complete);
            return;
        }
        started = program;
        hub.RunCodeWithControlType(program.Guid, program.Sign, accepted =>
        {
            if (accepted || !ReferenceEquals(started, program)) return;
            started = null;
            UpdateState(Complete);
        });
    }

    void OnUpdateScratchBlockState(ZylScratchState state, string? guid, string? blockId, int blockExecuteState)
    {
        switch (state)
        {
            case ZylScratchState.Idle: OnIdle(); break;
            case ZylScratchState.Downloading: UpdateState(Uploading); break;
            case ZylScratchState.Executing:
                UpdateState(Running);
                Evaluate(PageScripts.Call("glowBlock",
                    new VirtualWebAckMessage(new VirtualWebBlockStatePushMessage(blockId, blockExecuteState))));
                m_runningScriptGuid = guid ?? "";
                EventMachine.SendEvent(VirtualRealControlEvent.Start);
                break;
            case ZylScratchState.CustomSkillRunning: UpdateState(CustomSkillRunning); break;
            case ZylScratchState.OfflineSkillRunning: UpdateState(OfflineSkillRunning); break;
            default: UpdateState(None); break;
        }
    }

    void OnIdle()
    {
        UpdateState(Complete);
        if (m_didEnterExecute)
        {
            if (started?.Guid == m_runningScriptGuid) started = null;
            OnRunEnded();
        }
        m_runningScriptGuid = null;
        EventMachine.SendEvent(VirtualRealControlEvent.Complete);
        Evaluate(PageScripts.Call("resetStepUi"));
        OnGoMenuCallBack?.Invoke();
        OnGoMenuCallBack = null;
    }

    void OnStopSent(bool accepted)
    {
        if (accepted) return;
        Debuger.LogError($"{ErrorPrefix.Stop}OnStopBlock:stopCodeCallBack: stopcode fail");
        if (m_currentScriptState == Complete) return;
        Debuger.Log($"lab:{name}----->本身的状态不是完成,发送的停止命令失败了");
        m_currentScriptState = Running;
        UpdateState(Running);
    }
}
