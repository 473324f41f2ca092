/*
 * Holds the reticle's offset from the middle in whole steps, lets keys and buttons change it, and
 * sends it to the robot on OK. OnEnable opens the camera picture, subscribes to the zoom and asks
 * for the stored position, whose answer replaces the offset. OnUpdate turns keys into button
 * presses, each press passes through Step and MoveTo, and OnLateUpdate places the reticle. Steps
 * become robot coordinates, and the reverse, with the zoom held in mZoom, while the place on the
 * picture does not depend on it.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Settings;

/// <summary>Lets the user fire at something and move the reticle onto the hit. The robot keeps the place.</summary>
public sealed class ReticleSettingView : Component
{
    /// <summary>A held key steps again after so many frames, and then at this interval.</summary>
    const int RepeatAfter = 24, RepeatEvery = 4;

    static readonly (Key Letter, Key Arrow, string Button)[] stepKeys =
        [(Key.W, Key.Up, "bg/Up"), (Key.S, Key.Down, "bg/Down"), (Key.A, Key.Left, "bg/Left"), (Key.D, Key.Right, "bg/Right")];

    [At("FPVNode")] readonly Node mFpvNode = null!;
    [At("Image/Reticle")] readonly Node mReticle = null!;
    [At("OKButton")] readonly Node mSave = null!;
    [At("bg/X")] readonly Text mTextX = null!;
    [At("bg/Y")] readonly Text mTextY = null!;
    readonly IControl mControl = ControllerFactory.Current;
    /// <summary>
    /// How many frames in a row each direction has been held, by the index of its entry in
    /// stepKeys.
    /// </summary>
    readonly int[] mHeldFrames = new int[stepKeys.Length];
    Subscriptions mSubscriptions = null!;
    ReticleSteps mDelta;
    int mZoom = 100;

    /// <summary>The picture's size, which follows the window's.</summary>
    Vector2 mFPVSize => mReticle.Parent!.Size;

    protected override void OnCreate() => mSubscriptions = new(mControl);

    protected override void OnEnable()
    {
        SettingUsage.Opened("recitle_adjust");
        CommonEvents.OpenView(ModuleType.MT_FPVTool, mFpvNode);
        EventMachine.SendEvent(CommonEventID.Event_UIFPVTools_Type, OpenFPVToolType.EReticleSettingView);
        // Subscribed before the position is requested, because the position is converted with
        // whatever mZoom holds when the answer comes.
        mSubscriptions.Robot(ZylCameraDigitalZoomFactor, OnRobotCameraDigitalZoomChange);
        mControl.PullValue(ZylVyrmekSystemSightBeadPosition, UpdateRobotSightBeadPosition);
        SetReticleType(UserSettings.ReticleType.Value);
        mSubscriptions.Value(UserSettings.ReticleType, SetReticleType);
        mControl.SendSystemSafeMode(ZylSystemSafeMode.ShootNoRestriction);
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnVyrmekConnection);
        mControl.SendJudgeConfiguration(GameRules.Alone.Table);
        // Shows the offset held so far; the robot's answer writes the texts again.
        UpdateTextLabelAndPos();
    }

    protected override void OnUpdate(float seconds)
    {
        Scene.Focus.ArrowKeysNavigate = !Scene.Focus.IsReachable(mSave);   // a prompt above needs them
        var input = Scene.Input;
        for (int i = 0; i < stepKeys.Length; i++)
        {
            var (letter, arrow) = (input.KeyAt(stepKeys[i].Letter), stepKeys[i].Arrow);
            // Letter and arrow share a counter, so changing from one to the other without a gap
            // goes on counting. Letting go of both starts again from 0.
            mHeldFrames[i] = input.IsHeld(letter) || input.IsHeld(arrow) ? mHeldFrames[i] + 1 : 0;
            // The press itself steps at frame 1. Frame 24 is not yet past RepeatAfter, so the
            // first repeat comes at frame 28, the next at 32, then 36.
            bool steps = input.WentDown(letter) || input.WentDown(arrow)
                || mHeldFrames[i] > RepeatAfter && mHeldFrames[i] % RepeatEvery == 0;
            // Keys act through the on-screen button, so a key does nothing while its button is out
            // of reach, as under a prompt.
            if (steps && Node[stepKeys[i].Button] is var button && Scene.Focus.IsReachable(button)) button.Get<Button>()!.Press();
        }
    }

    /// <summary>
    /// Worked out anew each frame, so the reticle keeps its place when the window changes size. A
    /// step is 0.0025 of the picture: 40 steps right on a picture 1600 wide are 160.
    /// </summary>
    protected override void OnLateUpdate(float seconds) => mReticle.Pos = mFPVSize * mDelta.OnPicture;

    protected override void OnDisable()
    {
        mSubscriptions.Dispose();
        // OnUpdate may have switched this off, and it belongs to the whole scene: left off, the
        // arrow keys would no longer move the focus elsewhere.
        Scene.Focus.ArrowKeysNavigate = true;
        if (!Destroyed) CommonEvents.CloseView(ModuleType.MT_FPVTool, mFpvNode);
    }

    void OnRobotCameraDigitalZoomChange(int value)
    {
        // Values under 100 are taken as tenths, others as percent: 15 becomes 150, 120 stays, and
        // 5 gives 50, which is raised to 100. The lower bound also keeps ToRobot from dividing by
        // zero.
        mZoom = Math.Max(100, value < 100 ? value * 10 : value);
        Debuger.Log($"OnRobotCameraDigitalZoomChange:{mZoom}");
    }

    void OnVyrmekConnection()
    {
        if (mControl.IsConnect) return;
        Node.Active = false;
        Prompts.Tell("setting_reticle_lost", "common_popup_disconect");
    }

    void UpdateRobotSightBeadPosition(Vector2 position)
    {
        // The answer may come after the view has closed and is then dropped.
        if (!Running) return;
        // At zoom 100 a position of 0.1 becomes 20 steps; at zoom 200 the same 20 steps come from
        // 0.05.
        mDelta = ReticleSteps.FromRobot(position, mZoom);
        UpdateTextLabelAndPos();
        Debuger.Log($"UpdateRobotSightBeadPosition x:{mDelta.X} y:{mDelta.Y}");
    }

    void SetReticleType(int type)
    {
        bool cross = type == (int)ReticleType.RT_Cross;
        mReticle["Cross"].Active = cross;
        mReticle["Circle"].Active = !cross;
    }

    void UpdateTextLabelAndPos()
    {
        mTextX.Value = ReticleSteps.Text(mDelta.X);
        mTextY.Value = ReticleSteps.Text(mDelta.Y);
    }

    void OnPressW() => Step("W", 0, 1);

    void OnPressS() => Step("S", 0, -1);

    void OnPressA() => Step("A", -1, 0);

    void OnPressD() => Step("D", 1, 0);

    void Step(string key, int right, int up)
    {
        Debuger.Log($"Press {key}");
        MoveTo(new(mDelta.X + right, mDelta.Y + up));
    }

    void OnReset() => OnReturnToZero();
    void OnReturnToZero() => MoveTo(default);

    void MoveTo(ReticleSteps place)
    {
        // A place beyond 50 steps on either axis is ignored, not clamped: at X = 50 another step
        // right changes nothing.
        if (!place.CheckDeltaLegal()) return;
        mDelta = place;
        UpdateTextLabelAndPos();
    }

    void OnOK()
    {
        Debuger.Log($"x ===========>{mDelta.X} y==================>{mDelta.Y}");
        // The zoom in force now is used, not the one at loading: 30 steps are sent as 0.15 at zoom
        // 100 and as 0.075 at 200.
        mControl.SendSightRect(mDelta.ToRobot(mZoom));
        Toast.Tell("setting_reticle_saved", ToastSheme.Sucess);
    }
}
