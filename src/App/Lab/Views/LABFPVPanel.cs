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

    [At("FPVScreen")] readonly Node screen = null!;
    [At("FPVScreen/Screen")] readonly Image picture = null!;
    [At(".")] readonly States looks = null!;

    readonly IControl mController = ControllerFactory.Current;
    Subscriptions whileShown = null!;
    DriveScope driving = null!;
    bool isFPVExpand, multiTouchEnabledValue;

    // As last reported
    public bool IsConnect { get; private set; }
    public bool isRuningBlock { get; private set; }
    public bool isWebPageExpand { get; private set; }

    /// <summary>Off the screen there is no picture, which spares the robot filming it.</summary>
    /// <param name="roundness">Of the corners, from 0 to 1.</param>
    public void Show(bool visible, float roundness)
    {
        screen.Active = visible;
        picture.Radius = CornerRadius * roundness;
    }

    /// <summary>[fire, left stick forward, left stick right, right stick up, right stick right, left held, right held]</summary>
    public void OnRobotControl(object?[] args)
    {
        if (args is not [bool fire, float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ..]) return;
        mController.SendPose(lv, lh, rv, rh, isLeftCtl, isRightCtl);
        mController.SendFire(fire ? 1 : 0);
    }

    protected override void OnCreate()
    {
        whileShown = new(mController);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, OnRobotIsConnect);
        OnRobotIsConnect(mController.IsConnect);
    }

    protected override void OnEnable()
    {
        driving = new(mController, locked: false) { GunLock = true };
        whileShown.Bus(LABEventID.ModuleFPVExpand, Expand);
        whileShown.Bus(LABEventID.ModuleWebPageExpand, (bool expanded) => isWebPageExpand = expanded);
        whileShown.Robot(ZylKeys.ZylVyrmekSystemScratchState, (ZylScratchState state) => isRuningBlock = state != ZylScratchState.Idle);
        whileShown.Bus(Event_GamePadMouseRightButton, static () => Debuger.Log("OnGamePadMouseRightButton"));
        whileShown.Bus(Event_GamePadC2, static () => Debuger.Log("OnGamePadC2"));
        whileShown.Bus(Event_GamePadFn, static () => Debuger.Log("OnGamePadFn"));
        whileShown.Robot(ZylKeys.ZylVyrmekWaterGunShootFrequency, static (int frequency) =>
            EventMachine.SendEvent(Event_RobotFire, frequency));
    }

    protected override void OnDisable()
    {
        Expand(false);
        whileShown.Dispose();
        driving.Dispose();
    }

    void OnRobotIsConnect(bool connected)
    {
        IsConnect = connected;
        if (!connected) return;
        mController.SendJudgeConfiguration(ConfigurationManager.GetConfigurationTable(ConfigurationType.LAB), static sent =>
        {
            if (sent) Debuger.Log("labfpvpanel----->：下发LAB配置表成功");
            else Debuger.LogError("labfpvpanel----->：下发LAB配置表失败");
        });
    }

    void Expand(bool expand)
    {
        if (isFPVExpand == expand) return;
        isFPVExpand = expand;
        if (expand) multiTouchEnabledValue = Scene.Input.MultiTouch;
        Scene.Input.MultiTouch = expand || multiTouchEnabledValue;
        driving.GunLock = !expand;
        looks.Set("expanded", expand);
        EventMachine.SendEvent(Event_RobotEnterFPV, expand);
        if (!expand) return;
        Dictionary<string, string> usage = new() { ["type"] = "lab_fpv_expand" };
        EventMachine.SendEvent(Event_AnalyticEventWithDict, "qx_app_lab_function_usage", usage);
    }
}
