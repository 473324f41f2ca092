using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The own robot's picture in a room: frosted behind the page, or expanded to try the robot out. The gun stays locked.</summary>
public sealed class ViewBattleFPVPanel : Component
{
    [At(".")] readonly States mLooks = null!;
    [At("FPVScreen")] readonly FPVToolScreen _FpvScreen = null!;
    readonly IControl mController = ControllerFactory.Current;
    DriveScope mDriving = null!;
    Node? _Joystick;
    bool mIsConnect;

    public bool IsFPVScreenExpand => _Joystick is not null;

    protected override void OnCreate()
    {
        mController.CreateConnect("Robot", "none");
        mDriving = Own(new DriveScope(mController, locked: true));
        this.Bus(EventID_FPVPanelExpand, OnFPVExpand);
        this.Bus(CommonEventID.Event_UIView_Close, OnUIViewClose);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, OnIsRobotConenct);
    }

    protected override void OnStart() => OnIsRobotConenct(mController.IsConnect);

    void OnExistButtonClick() => EventMachine.SendEvent(EventID_FPVPanelExpandUI, false);

    void OnFPVExpand(bool expand)
    {
        if (expand == IsFPVScreenExpand) return;
        _Joystick?.Destroy();
        _Joystick = expand ? Scene.Open(nameof(PreviewControls), Node) : null;
        Scene.Input.MultiTouch = expand;
        mDriving.ControlLock = !expand;
        mLooks.Set("expanded", expand);
        ShowPicture();
    }

    void OnIsRobotConenct(bool connected)
    {
        mIsConnect = connected;
        ShowPicture();
    }

    /// <summary>Frosts the picture again after the drive page, which may have cleared it.</summary>
    void OnUIViewClose(ModuleType view)
    {
        if (view == ModuleType.MT_FPVTool) ShowPicture();
    }

    /// <summary>
    /// Frosts the picture while it lies behind the page and there is a robot: only the normal look shows that the robot is gone.
    /// </summary>
    void ShowPicture()
    {
        if (!mIsConnect)
        {
            _FpvScreen.SetStateNormal();
            return;
        }
        _FpvScreen.SetStateWait();
        EventMachine.SendEvent(CommonEventID.Event_Effect_FPVFnuzzy, !IsFPVScreenExpand);
    }
}
