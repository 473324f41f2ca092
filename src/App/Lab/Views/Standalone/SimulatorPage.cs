using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>Shows the simulated robot in its arena, to be looked at from all sides and put back on its start.</summary>
public sealed class SimulatorPage : Component, IDrag, IScroll
{
    const string RobotName = "VirtualRobot";
    const string runButtonString = "lab_run", stopButtonString = "lab_stop";
    const float PixelsPerNotch = 30;

    [At("RenderImage")] readonly Image RenderImage = null!;
    [At("TopBar/TopButtons/ResetButton")] readonly Node ResetButton = null!;
    [At("TopBar/TopButtons/EyeToggle")] readonly Toggle EyeToggle = null!;
    [At("TopBar/TopButtons/RunOrStopToggle")] readonly Toggle RunOrStopToggle = null!;
    [At("Hint")] readonly Node mHint = null!;

    readonly Subscriptions mWhileShown = new(ControllerFactory.Current);
    readonly Pinch mPinch = new();
    SimulatorCamera? mView;
    Node? mArena, mSimuCar;
    Vector3 mStartCarPosition;
    Quaternion mStartCarRotate;
    FrameTask? cameraChangeTask, mResetTask;
    bool isQXConnectionPanelOpen;

    bool IsCameraViewChange => cameraChangeTask is { Done: false };

    /// <summary>The view from above, which the user may turn. Null behind the robot, on the way there, and beneath the settings.</summary>
    SimulatorCamera? FreeView =>
        mView is { IsTPV: false } && mSimuCar is not null && !IsCameraViewChange && !isQXConnectionPanelOpen ? mView : null;

    public void DragBegin(PointerEvent e) => mHint.Active = false;
    public void DragEnd(PointerEvent e) { }
    public void Scroll(Vector2 notches) => FreeView?.Zoom(-notches.Y * PixelsPerNotch);

    public void Drag(PointerEvent e)
    {
        if (Scene.Input.Touches.Count < 2) FreeView?.Orbit(mSimuCar!, e.Delta);
    }

    protected override void OnEnable()
    {
        mWhileShown.Bus(VirtualControlEvent.Complete, OnComplete);
        mWhileShown.Bus(CommonEventID.Event_UIView_Close, OnViewClose);
        Reset();
    }

    protected override void OnDisable() => mWhileShown.Dispose();

    protected override void OnUpdate(float seconds)
    {
        if (mView is null) FindScene();
        FreeView?.Follow(mSimuCar!.WorldPosition, seconds);
        if (FreeView is { } free) mPinch.Step(Scene.Input.Touches, free);
        EyeToggle.Interactable = mSimuCar is not null && !IsCameraViewChange;
        ResetButton.Active = !IsCameraViewChange && !RunOrStopToggle.IsOn;
    }

    /// <summary>Takes over the arena's camera and notes where its robot stands. The arena may still be loading.</summary>
    void FindScene()
    {
        if (Scene.FindByTag("VirtualCamera")?.Get<VirtualCamera>() is not { } found || Scene.FindByName(RobotName) is not { } robot) return;
        found.Mode = CameraMode.None;
        found.Enabled = false;   // from here on the page moves the camera
        found.Camera.Screen = RenderImage;
        RenderImage.Color = Color.White;
        mSimuCar = robot;
        mStartCarPosition = robot.LocalPosition;
        mStartCarRotate = robot.Rotation;
        mArena = robot.Parent;
        mView = new(found.Camera, robot);
        Reset();
    }

    void OnViewClose(ModuleType view)
    {
        if (view == ModuleType.MT_Setting) isQXConnectionPanelOpen = false;
    }

    void OnResetButtonClick()
    {
        Debuger.Log("Reset the Car");
        Reset();
    }

    /// <summary>Puts view and robot back to the start. The camera goes first: it may hang on the robot, which is about to go.</summary>
    void Reset()
    {
        if (mArena is null) return;
        ResetCameraView();
        mResetTask?.Stop();
        mResetTask = Run(ResetCar(mArena));
    }

    /// <summary>A new robot takes the old one's place a frame later, when nothing looks for the old one any more.</summary>
    IEnumerator<Wait> ResetCar(Node parent)
    {
        if (mSimuCar is { } old)
        {
            PathDrawer.Instance?.ClearPath(old);
            old.DestroyNow();
            mSimuCar = null;
        }
        yield return Wait.Frame;
        mSimuCar = parent.AddChild(RobotName);
        mSimuCar.LocalPosition = mStartCarPosition;
        mSimuCar.Rotation = mStartCarRotate;
        mSimuCar.Add<VirtualRobot>();
        ControllerFactory.GetControl(ConnectMode.UnReal)?.CreateConnect(RobotName, "none");
        VirtualControlManager.Instance?.Connect(VisualControlType.UnReal, "none");
    }

    void ResetCameraView()
    {
        cameraChangeTask?.Stop();
        cameraChangeTask = null;
        EyeToggle.SetSilently(false);
        mView?.Reset();
    }

    void OnEyeToogleChange(bool on)
    {
        cameraChangeTask = Run(mView!.Change(mSimuCar!));
        mHint.Active = false;
    }

    void OnRunOrStopToggleClick(bool on)
    {
        Debuger.Log(on ? "RUN the code on simulator car" : "STOP the code on simulator car");
        RunOrStopToggle.Node.Get<Text>("Content/Label").Key = on ? stopButtonString : runButtonString;
    }

    void OnComplete()
    {
        Debuger.Log("Complete the code");
        RunOrStopToggle.IsOn = false;
    }

    void OnBackButtonClick()
    {
        RunOrStopToggle.IsOn = false;
        ResetCameraView();
        EventMachine.SendEvent(LABEventID.Event_UICloseSimulatorPage);
    }

    void OnClickQXConnectionButton()
    {
        isQXConnectionPanelOpen = true;
        CommonEvents.OpenView(ModuleType.MT_Setting);
    }
}
