using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Lab.Web.WebViewSubscribeEventType;

namespace Wheelhouse.Lab.Web;

public enum WebPageType { CoursePage, CodePage, IntroductionPage, FeedbackPage }

public enum VisualControlType { Real, UnReal }

/// <summary>
/// The hub between the lab's web pages and everything else: keeps their controllers, routes the robot's values to them,
/// and lets views place the current page. A view that shows such a page carries it on its root.
/// </summary>
public sealed class VirtualControlManager : SceneSingleton<VirtualControlManager>
{
    /// <summary>A save takes some hundredths of a second. Nobody waits longer than this for a page that doesn't answer.</summary>
    const float LongestSave = 3;

    readonly IControl realControl = ControllerFactory.GetControl(ConnectMode.Real)!;
    BaseWebViewController? codeModuleController, courseModuleController, feedbackModuleController, currentWebController;
    Subscriptions? listeners;
    ZylNativeController? native;
    DriveScope? driving;
    bool focused;

    /// <summary>The time at which a page that was asked for its last save is given up.</summary>
    double? patienceEnds;

    /// <summary>Which editor the coding page shows.</summary>
    public DspCodeType CurrentCodePageType
    {
        get;
        set
        {
            field = value;
            UpdateEventToExistingController(CodePageTypeDidChanged, [value]);
        }
    }

    /// <summary>Whether the current page has something to show yet.</summary>
    public bool HasPicture => currentWebController?.HasPicture ?? false;

    /// <summary>Whether what the current page shows has the size that it was given last.</summary>
    public bool IsPageFilled => currentWebController?.IsFilled ?? false;

    /// <summary>Loads the coding and the course page unseen, ahead of their use.</summary>
    public void Init()
    {
        ZylLabManager.Instance.CurrentEditingProject = null;
        foreach (var page in (WebPageType[])[WebPageType.CodePage, WebPageType.CoursePage])
        {
            LoadWebPageWithType(page, 0, 0, 0, 0, Node);
            SetVisibility(false);
        }
    }

    /// <summary>Makes a page the current one and shows it, with margins in pixels.</summary>
    public void LoadWebPageWithType(WebPageType type, int left, int top, int right, int bottom, Node parent)
    {
        currentWebController = type switch
        {
            WebPageType.CoursePage => courseModuleController ??= Initialized(new CourseModuleWebViewController(this)),
            WebPageType.CodePage => codeModuleController ??= Initialized(new CodeModuleWebViewController(this)),
            WebPageType.FeedbackPage => feedbackModuleController ??= Initialized(new FeedbackModuleWebViewController()),
            _ => currentWebController,
        };
        if (currentWebController is not { } page) return;
        page.SetMargins(left, top, right, bottom);
        page.SetWebviewParent(parent);
        page.SetVisibility(true);
        page.ReloadIfLost();
    }

    public void SetVisibility(bool visible) => currentWebController?.SetVisibility(visible);
    public bool GetVisbility() => currentWebController?.GetVisibility() ?? false;
    public void SetMargins(int left, int top, int right, int bottom) => currentWebController?.SetMargins(left, top, right, bottom);
    public void UpdateWebviewAnimatingMargins() => currentWebController?.updateAnimatingMargins();

    public void SetWebviewAnimating(bool animating, WebViewAnimation AnimID)
    {
        if (currentWebController is { } page)
        {
            page.IsWebviewAnimating = animating;
            page.AnimID = AnimID;
        }
    }

    /// <summary>Has the pages show a toast.</summary>
    public void WebToast(string text, ToastSheme sheme)
    {
        Debuger.Log($"WebToast----->:{text}");
        UpdateEventToExistingController(ToastInfo, [(WebToastType)sheme, text]);
    }

    /// <summary>Programs run on the real robot, whichever is asked for.</summary>
    public void Connect(VisualControlType type, string scene)
    {
        realControl.CreateConnect("VirtualRobot", "Simulator");
        driving ??= Own(new DriveScope(realControl, locked: false));
    }

    /// <summary>Runs a program; true when the command has gone out. <paramref name="done"/> gets the robot's answer.</summary>
    public bool RunCodeWithControlType(string key, string sign, Action<bool>? done) => SendRunScript(key, sign, start: true, done);

    /// <inheritdoc cref="RunCodeWithControlType"/>
    public bool StopCode(string key, string sign, Action<bool>? done) => SendRunScript(key, sign, start: false, done);

    public void UpdateEventToExistingController(WebViewSubscribeEventType channel, object?[] args)
    {
        codeModuleController?.UpdateSubscribedEvent(channel, args);
        courseModuleController?.UpdateSubscribedEvent(channel, args);
    }

    protected override void OnCreate()
    {
        if (!IsSingle) return;
        focused = Scene.Input.Focused;
        Connect(VisualControlType.Real, "none");
        StartListener();
        Scene.SavesStill = SavesStill;
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (driving is null) return;
        if (currentWebController is { IsWebviewAnimating: true }) UpdateWebviewAnimatingMargins();
        if (focused == Scene.Input.Focused) return;
        focused = !focused;
        EventMachine.SendEvent(LABEventID.Event_InBackground, focused);
    }

    protected override void OnDestroy()
    {
        if (Scene.SavesStill == SavesStill) Scene.SavesStill = static () => false;
        StopListener();
        codeModuleController?.Uninitialize();
        courseModuleController?.Uninitialize();
        feedbackModuleController?.Uninitialize();
    }

    /// <summary>The pages are about to end. An open editor is told once to store what it has, and gets a moment for it.</summary>
    bool SavesStill()
    {
        if (patienceEnds is null)
        {
            codeModuleController?.SaveNow();
            courseModuleController?.SaveNow();
        }
        if (codeModuleController is not { HasUnsaved: true } && courseModuleController is not { HasUnsaved: true }) return false;
        patienceEnds ??= Scene.Time + LongestSave;
        return Scene.Time < patienceEnds;
    }

    bool SendRunScript(string key, string sign, bool start, Action<bool>? done)
    {
        realControl.SendRunScript(key, sign, start, done);
        return true;
    }

    static BaseWebViewController Initialized(BaseWebViewController controller)
    {
        controller.Initialize();
        return controller;
    }

    void StartListener()
    {
        listeners = new(realControl);
        listeners.Robot(ZylGimbalAttitude, To(RobotGimbalAttitude));
        listeners.Robot(ZylVyrmekSystemScratchState, To(ScratchBlockState));
        // no page books it, but a robot sends only what is listened to
        listeners.Robot(ZylVyrmekSystemScratchExecuteState, To(ScratchLog));
        listeners.Robot(ZylVyrmekBatteryPowerPercent, To(RobotBatteryPercent));
        listeners.Robot(ZylAirLinkSignalQuality, To(RobotSignalQuality));
        listeners.Bus(CommonEventID.Event_RobotIsConnect, OnRobotIsConnect);
        listeners.Bus(LABEventID.Event_DidUploadedScratch, To(ScratchDidUpload));
        listeners.Robot(ZylWiFiLinkMode, To(RobotConnectionType));
        listeners.Robot(ZylVyrmekSystemScratchErrorInfo, To(ScratchErrorInfo));
        listeners.Robot(ZylVyrmekSystemScratchOutputInfo, To(OuputInfo));
        listeners.Bus(DspReceiverEvent.GetDspPath, To(OnReceiveDsp));
        listeners.Bus(LABEventID.EnterProgramList, To(OnEnterProgramList));
        listeners.Robot(ZylVyrmekGamePadBatteryPercent, To(GamePadBatteryPercent));
        listeners.Robot(ZylVyrmekGamePadConnection, OnGamePadConnection);

        native = ZylControllerManager.Instance.GetNativeController();
        native.OnOpenFiles += ProgramImport.OnOpenFiles;
    }

    void StopListener()
    {
        listeners?.Dispose();
        native?.OnOpenFiles -= ProgramImport.OnOpenFiles;
    }

    BaseEventMachine.OnEvent To(WebViewSubscribeEventType channel) => args => UpdateEventToExistingController(channel, args);

    void OnGamePadConnection(bool connected)
    {
        if (!connected) UpdateEventToExistingController(GamePadBatteryPercent, [-1L]);
    }

    void OnRobotIsConnect(bool connected)
    {
        UpdateEventToExistingController(RobotConnection, [connected]);
        Debuger.Log($"lab : update system connection status : {connected}");
    }
}
