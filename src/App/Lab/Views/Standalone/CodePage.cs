/*
 * Drives the run button and decides when the shared web page may be seen. A click moves State to
 * Uploading or Stopping and starts a clock; the Start and Complete events, or the clock running
 * out, move it on. UpdateState is the one place that changes State and the button's look together.
 * Views opened from the bar hide the page first, and the close handlers show it again, with two
 * flags recording whether the video tool or the simulator is still in front.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Lab.Views;

/// <summary>A bar above the lab's page: the program's title, ways to other views, and a button that shows how far a run is.</summary>
public sealed class CodePage : Component
{
    public enum LABScriptState { None, Uploading, Running, Stopping, Complete }

    const string UploadClock = "labUplodingTimeoutKey", StopClock = "labStoppingTimeoutKey";
    const float UploadSeconds = 5, StopSeconds = 10;

    [At("TopBar/TittleText")] readonly Text title = null!;
    [At("TopBar/TopButtons/RunOnCarButton")] readonly States runButton = null!;

    /// <summary>
    /// Created once, emptied in OnDisable and filled again by each OnEnable.
    /// </summary>
    readonly Subscriptions whileShown = new(ControllerFactory.Current);
    bool isFPVToolShow, isSimulatorShow;

    public LABScriptState State { get; private set; }

    static VirtualControlManager? Hub => VirtualControlManager.Instance;

    public void SetTittleText(string text) => title.Value = text;

    protected override void OnEnable()
    {
        whileShown.Bus(Event_RobotIsConnect, OnIsConnectChange);
        whileShown.Bus(LABEventID.Event_UICloseSimulatorPage, OnSimulatorBack);
        whileShown.Bus(VirtualRealControlEvent.Start, OnVisualStartControl);
        whileShown.Bus(VirtualRealControlEvent.Complete, OnVisualCompleteControl);
        whileShown.Bus(Event_UIView_Close, OnCloseQXSettingpanel);
        whileShown.Bus(Event_UIView_Close, OnFPVBack);
        whileShown.Bus(Event_Logic_WebViewHide, OnWebviewHide);
        // Asked only after the handlers are in place, so that an answer sent at once still reaches
        // the run button.
        EventMachine.SendEvent(Event_GetRobotIsConnect);
        // Without a project the title is today's date, with no separators or leading zeros: 5
        // March 2024 gives "202435".
        SetTittleText(ZylLabManager.Instance.CurrentEditingProject?.Title ?? $"{Scene.Now.Year}{Scene.Now.Month}{Scene.Now.Day}");
        Hub?.SetVisibility(true);
    }

    /// <summary>
    /// Set on each update, so the page stays below the bar when the bar's height in pixels changes.
    /// </summary>
    protected override void OnUpdate(float seconds) => Hub?.SetMargins(0, TopBar.Pixels, 0, 0);

    protected override void OnDisable()
    {
        Hub?.SetVisibility(false);
        whileShown.Dispose();
    }

    protected override void OnDestroy()
    {
        // The clocks are kept by name outside this component and go on while it is disabled. Left
        // running after its destruction, they would call back into it.
        TimeoutUnavailableState(start: false, UploadClock);
        TimeoutUnavailableState(start: false, StopClock);
    }

    void OnIsConnectChange(bool connected) => runButton.Node.Active = connected;

    /// <summary>
    /// The argument is passed on as the visibility, so true shows the page, whatever the event's
    /// name suggests.
    /// </summary>
    static void OnWebviewHide(bool visible) => Hub?.SetVisibility(visible);

    void OnRunOnCarToggleClick()
    {
        // While the robot still owes an answer, a further click is ignored.
        if (State is LABScriptState.Uploading or LABScriptState.Stopping) return;
        bool stops = State == LABScriptState.Running;
        Debuger.Log(stops ? "STOP the code on real car" : "RUN the code on real car");
        UpdateState(stops ? LABScriptState.Stopping : LABScriptState.Uploading);
        TimeoutUnavailableState(start: true, stops ? StopClock : UploadClock);
    }

    /// <summary>Uploading and stopping are states that the robot has to end; when it doesn't, the button is given back.</summary>
    void TimeoutUnavailableState(bool start, string clock)
    {
        // The clock's name selects both the awaited state and the wait: 10 seconds for stopping, 5
        // for uploading.
        var (state, seconds) = clock == StopClock ? (LABScriptState.Stopping, StopSeconds) : (LABScriptState.Uploading, UploadSeconds);
        if (!start)
        {
            ClockMachine.It.DestroyClock(clock);
        }
        else
        {
            ClockMachine.It.CreateLoopClock(clock, seconds, () =>
            {
                // The clock loops, so this may run more than once. It acts only in the state it
                // was started for; an upload clock that fires while the program runs changes
                // nothing.
                if (State == state) UpdateState(LABScriptState.Complete);
            });
        }
    }

    void OnVisualStartControl()
    {
        // State follows the robot's report, so a run that wasn't started by this button also turns
        // it into a stop button.
        UpdateState(LABScriptState.Running);
        TimeoutUnavailableState(start: false, UploadClock);
    }

    void OnVisualCompleteControl()
    {
        Debuger.Log("Complete the code");
        UpdateState(LABScriptState.Complete);
        TimeoutUnavailableState(start: false, StopClock);
    }

    void UpdateState(LABScriptState state)
    {
        State = state;
        runButton.Set("waiting", state is LABScriptState.Uploading or LABScriptState.Stopping);
        runButton.Set("on", state == LABScriptState.Running);
        runButton.Node.Get<Text>("Content/Label").Key = state switch
        {
            LABScriptState.Uploading => "lab_uploading",
            LABScriptState.Running => "lab_stop",
            LABScriptState.Stopping => "lab_stopping",
            _ => "lab_run",
        };
    }

    void OnFPVButtonClick()
    {
        // Set before the view opens, so that settings closing in the meantime can't bring the page
        // up over the video tool.
        isFPVToolShow = true;
        Open(ModuleType.MT_FPVTool);
    }

    void OnClickQXConnectionButton() => Open(ModuleType.MT_Setting);

    static void Open(ModuleType view)
    {
        Hub?.SetVisibility(false);
        CommonEvents.OpenView(view);
    }

    void OnCloseQXSettingpanel(ModuleType view)
    {
        // The page returns only when nothing else covers it. If the simulator or the video tool is
        // still open, its own close handler shows the page.
        if (view == ModuleType.MT_Setting && !isFPVToolShow && !isSimulatorShow) Hub?.SetVisibility(true);
    }

    void OnFPVBack(ModuleType view)
    {
        if (view != ModuleType.MT_FPVTool) return;
        isFPVToolShow = false;
        Hub?.SetVisibility(true);
    }

    void OnSimulatorButtonClick()
    {
        isSimulatorShow = true;
        EventMachine.SendEvent(LABEventID.Event_UIOpenSimulatorPage);
        Hub?.SetVisibility(false);
    }

    void OnSimulatorBack()
    {
        isSimulatorShow = false;
        Hub?.SetVisibility(true);
    }

    void OnBackButtonClick()
    {
        EventMachine.SendEvent(LABEventID.Event_UICloseCodePage);
        // A timeout still pending finds None instead of the state it waits for, and leaves the
        // button alone.
        UpdateState(LABScriptState.None);
    }
}
