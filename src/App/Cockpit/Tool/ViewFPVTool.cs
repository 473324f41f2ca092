/*
 * Connects to the robot behind a loading screen and holds driving and firing locked until that
 * screen reports that it has closed. From then on the user drives, unless a bus event turns the
 * page into a backdrop for reticle setting, where the aim panel takes over from the driving
 * pieces. Creation and destruction pair up: the drive scope and the scene's multi-touch setting
 * last only as long as the page.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The drive page: only the picture and the sticks, for pages that let the user drive for a moment.</summary>
public sealed class ViewFPVTool : CockpitView
{
    [At("RobotInfoNode")] readonly Node mRobotInfo = null!;
    [At("FirePanel")] readonly K7_Fire mFirePanel = null!;
    [At("AimPanel")] readonly AimPanel mAimPanel = null!;
    /// <summary>
    /// A child of the aim panel, so it can be seen only while that panel is active, even if it was
    /// switched on earlier.
    /// </summary>
    [At("AimPanel/Safety")] readonly Node mSafetyNotice = null!;
    [At("Driving")] readonly Node mDrivingPieces = null!;
    [At("BackImage")] readonly Node mBack = null!;
    [At("SettingButton")] readonly Node mSetting = null!;
    readonly IControl mController = ControllerFactory.Current;
    DriveScope mDriving = null!;
    bool multiTouchEnabledValue;

    public void SetFPVSize(bool fullDisplay) => Node.Get<VideoArea>("FPVScreen/Screen").SetFPVSize(fullDisplay);

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(Event_UIView_Close, OnLoadingEnd);
        this.Bus(Event_UIFPVTools_Type, OnUIFPVToolsType);
        this.Bus(Event_RobotIsConnect, OnIsRobotConenct);
        this.Bus(Event_GamePadMouseRightButton, OnGamePadMouseRightButton);
        this.Bus(Event_GamePadC2, OnGamePadC2);
        this.Bus(Event_GamePadFn, OnGamePadFn);
        // Must be read before the next line overwrites it, since destruction puts this value back.
        multiTouchEnabledValue = Scene.Input.MultiTouch;
        Scene.Input.MultiTouch = true;
        mController.CreateConnect("Robot", "none");
        mDriving = new(mController, locked: true);
        Loading.Enable = true;
        Loading.SetTipInfo(ModuleType.MT_FPVTool);
        // Runs on time alone: the bar fills after 0.3 s whether or not the robot has answered.
        ClockMachine.It.CreateClock(0.3f, static () => Loading.SetValue(1));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        mDriving.Dispose();
        Scene.Input.MultiTouch = multiTouchEnabledValue;
    }

    void OpenSetting() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OnExistButtonClick() => CommonEvents.CloseView(ModuleType.MT_FPVTool, Node.Parent);

    void OnGamePadMouseRightButton() => Debuger.Log("OnGamePadMouseRightButton");
    void OnGamePadC2() => Debuger.Log("OnGamePadC2");
    void OnGamePadFn() => Debuger.Log("OnGamePadFn");

    void OnLoadingEnd(ModuleType view)
    {
        // The event tells of other views too; only the loading screen's end may unlock.
        if (view != ModuleType.MT_Loading) return;
        mDriving.ControlLock = mDriving.GunLock = false;
        // Read after this page's own lock is released, or that lock would raise the notice itself.
        mSafetyNotice.Active = mController.GunLock;   // the page beneath still holds it
    }

    /// <summary>The reticle is set by shots, and the page that sets it brings its own reticle, keys and way back.</summary>
    void OnUIFPVToolsType(OpenFPVToolType type)
    {
        if (!Node.Shown || type != OpenFPVToolType.EReticleSettingView) return;
        mRobotInfo.Active = mBack.Active = mSetting.Active = mDrivingPieces.Active = TakesInput = false;
        // Reading the trigger uses up a tap, so a second reader would miss shots.
        mFirePanel.OwnTrigger = mAimPanel.TakeTrigger;
        mFirePanel.Node.Active = mAimPanel.Node.Active = true;
    }

    void OnIsRobotConenct(bool connected)
    {
        if (connected) mController.SetRobotState(RobotState.Revive);
    }
}
