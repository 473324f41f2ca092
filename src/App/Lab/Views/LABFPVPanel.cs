/*
 * Keeps the video panel in step with the layout and the robot. The layout calls Show while panes
 * move and reports over the bus which pane has the whole screen; Expand turns that report into gun
 * lock, multi-touch and look. OnCreate sets up what lasts as long as the panel. OnEnable fills
 * mWhileShown and takes a DriveScope, and OnDisable gives both up after it has left the expanded
 * state.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Lab.Views;

/// <summary>The robot's video beside a page. On the whole screen it has the cockpit's controls, and the user drives and fires.</summary>
public sealed class LABFPVPanel : Component
{
    const float CornerRadius = 28;

    [At("FPVScreen")] readonly Node mScreen = null!;
    [At("FPVScreen/Screen")] readonly Image mPicture = null!;
    [At(".")] readonly States mLooks = null!;

    readonly IControl mController = ControllerFactory.Current;
    Subscriptions mWhileShown = null!;
    DriveScope mDriving = null!;
    /// <summary>
    /// multiTouchEnabledValue holds the scene's setting from before the expansion and has a meaning
    /// only while isFPVExpand is true.
    /// </summary>
    bool isFPVExpand, multiTouchEnabledValue;

    // As last reported
    public bool IsConnect { get; private set; }
    public bool isRuningBlock { get; private set; }
    public bool isWebPageExpand { get; private set; }

    /// <summary>Off the screen there is no picture, which spares the robot filming it.</summary>
    /// <param name="roundness">Of the corners, from 0 to 1.</param>
    public void Show(bool visible, float roundness)
    {
        mScreen.Active = visible;
        mPicture.Radius = CornerRadius * roundness;
    }

    /// <summary>[fire, left stick forward, left stick right, right stick up, right stick right, left held, right held]</summary>
    public void OnRobotControl(object?[] args)
    {
        // The types must match exactly: a boxed int or double in place of a float, or fewer than
        // seven entries, drops the whole message. Further entries are ignored.
        if (args is not [bool fire, float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ..]) return;
        mController.SendPose(lv, lh, rv, rh, isLeftCtl, isRightCtl);
        mController.SendFire(fire ? 1 : 0);
    }

    protected override void OnCreate()
    {
        mWhileShown = new(mController);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, OnRobotIsConnect);
        // The subscription reports changes; this call takes in the state at creation, so a robot
        // that is already connected gets its configuration too.
        OnRobotIsConnect(mController.IsConnect);
    }

    protected override void OnEnable()
    {
        // The gun starts locked, since the panel starts small. Only Expand(true) unlocks it.
        mDriving = new(mController, locked: false) { GunLock = true };
        mWhileShown.Bus(LABEventID.ModuleFPVExpand, Expand);
        mWhileShown.Bus(LABEventID.ModuleWebPageExpand, (bool expanded) => isWebPageExpand = expanded);
        mWhileShown.Robot(ZylKeys.ZylVyrmekSystemScratchState, (ZylScratchState state) => isRuningBlock = state != ZylScratchState.Idle);
        mWhileShown.Bus(Event_GamePadMouseRightButton, static () => Debuger.Log("OnGamePadMouseRightButton"));
        mWhileShown.Bus(Event_GamePadC2, static () => Debuger.Log("OnGamePadC2"));
        mWhileShown.Bus(Event_GamePadFn, static () => Debuger.Log("OnGamePadFn"));
        mWhileShown.Robot(ZylKeys.ZylVyrmekWaterGunShootFrequency, static (int frequency) =>
            EventMachine.SendEvent(Event_RobotFire, frequency));
    }

    protected override void OnDisable()
    {
        // This has to come first: Expand still uses mDriving, and it restores multi-touch and
        // tells listeners that the video has left the whole screen.
        Expand(false);
        mWhileShown.Dispose();
        mDriving.Dispose();
    }

    void OnRobotIsConnect(bool connected)
    {
        IsConnect = connected;
        if (!connected) return;
        // Runs on each report of a connection, so a robot that comes back is given the LAB table
        // again.
        mController.SendJudgeConfiguration(ConfigurationManager.GetConfigurationTable(ConfigurationType.LAB), static sent =>
        {
            if (sent) Debuger.Log("labfpvpanel----->：下发LAB配置表成功");
            else Debuger.LogError("labfpvpanel----->：下发LAB配置表失败");
        });
    }

    void Expand(bool expand)
    {
        // A repeated expansion must not get past here. It would save the multi-touch value that
        // the first one had set to true, and collapsing would then leave it on.
        if (isFPVExpand == expand) return;
        isFPVExpand = expand;
        if (expand) multiTouchEnabledValue = Scene.Input.MultiTouch;
        // With multi-touch off beforehand, expanding gives true || false = true, and collapsing
        // gives false || false = false, the saved value.
        Scene.Input.MultiTouch = expand || multiTouchEnabledValue;
        mDriving.GunLock = !expand;
        mLooks.Set("expanded", expand);
        EventMachine.SendEvent(Event_RobotEnterFPV, expand);
        if (!expand) return;
        Dictionary<string, string> usage = new() { ["type"] = "lab_fpv_expand" };
        EventMachine.SendEvent(Event_AnalyticEventWithDict, "qx_app_lab_function_usage", usage);
    }
}
