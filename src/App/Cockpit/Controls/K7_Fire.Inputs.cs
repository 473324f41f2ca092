using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.ElementEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>
/// Everything by which a user fires. Each control device has a state, and only the state of the one in use reads its input:
/// mouse and keys are <see cref="StateKeyboardMouse"/>.
/// </summary>
public sealed partial class K7_Fire
{
    /// <summary>
    /// What reads the input: fingers on the screen, a gamepad at this computer, mouse and keys, the robot's own gamepad, or nothing.
    /// In the order of <see cref="ControllerType"/>.
    /// </summary>
    public enum State { Touch, Joystick, KeyboardMouse, GamePad, None }

    /// <summary>The hardest press that a screen can tell, on the scale of the setting.</summary>
    const float FullPressure = 20 / 3f;

    /// <summary>What the device in use reports by itself.</summary>
    readonly Subscriptions mReports = new(ControllerFactory.Current);

    IStateMachine<K7_Fire, State> mStateMachine = null!;

    /// <summary>What is held down now: the two buttons on the screen, a gamepad's trigger, the mouse's left button.</summary>
    bool mIsLeftButtonFire, mIsRightButtonFire, mIsPadClick, mIsMouseClick;

    /// <summary>Something was pressed since the last frame. It fires once even if it has been let go already.</summary>
    bool mTapped;

    /// <summary>Whether a firm press anywhere fires, in place of the buttons.</summary>
    bool ByPressure => UserSettings.ForceTouch.Value && mDevice.FeelsPressure;

    void ListenToInputs()
    {
        mStateMachine = new(this);
        SetControllerType(UserSettings.Controller.Value);
        this.Watch(UserSettings.Controller, SetControllerType);
        this.Watch(UserSettings.ForceTouch, Set3DTouchSetting);
        this.Bus(Event_GamePadIsConnect, OnGamePadConnect);
    }

    /// <summary>Whether the user wants to fire in this frame.</summary>
    bool ReadInputs()
    {
        mStateMachine.Execute();   // the device in use says what is held
        ShowFireButton(mStateMachine.CurrentStateKey == State.Touch);
        bool isHeld = mIsLeftButtonFire || mIsRightButtonFire || mIsPadClick || mIsMouseClick;
        bool wantsToFire = isHeld || mTapped;
        mTapped = false;
        return wantsToFire;
    }

    void ReleaseInputs()
    {
        mIsLeftButtonFire = false;
        mIsRightButtonFire = false;
        mIsPadClick = false;
        mIsMouseClick = false;
        mTapped = false;
    }

    void SetControllerType(ControllerType type)
    {
        var state = (State)type;
        if (state == mStateMachine.CurrentStateKey) return;
        ReleaseInputs();
        mStateMachine.ChangeState(state);
    }

    /// <summary>
    /// Changes between firing by buttons and by pressure. It lets go of everything, since a press that began under the other rule would
    /// never end.
    /// </summary>
    void Set3DTouchSetting(bool on) => ReleaseInputs();

    void ShowFireButton(bool show)
    {
        bool shown = show && !ByPressure;
        Show(mLeftButton, shown, mIsLeftButtonFire);
        Show(mRightButton, shown, mIsRightButtonFire);
    }

    static void Show(Node button, bool shown, bool pressed)
    {
        button.Active = shown;
        button.Get<States>()!.Set("pressed", shown && pressed);
    }

    void OnLeftButtonTouch(bool down, Vector2 place) => Touch(ref mIsLeftButtonFire, mLeftButton, down, place);

    void OnRightButtonTouch(bool down, Vector2 place) => Touch(ref mIsRightButtonFire, mRightButton, down, place);

    void OnPadFireButton(bool down)
    {
        mIsPadClick = down;
        mTapped |= down;
    }

    void OnFireMouseButton(bool down)
    {
        mIsMouseClick = down;
        mTapped |= down;
    }

    void OnGamePadConnect(bool connected)
    {
        if (!connected) mIsPadClick = false;
    }

    /// <summary>
    /// A finger went down on a stick, or left it. The fire buttons lie over the sticks, so that one thumb aims and fires: a press that
    /// hits a button fires, too.
    /// </summary>
    void Touch(ref bool held, Node button, bool down, Vector2 place)
    {
        if (!down)
        {
            held = false;
        }
        else if (!ByPressure && button.Contains(place))
        {
            held = true;
            mTapped = true;
        }
    }

    /// <summary>The higher the setting, the lighter a press may be.</summary>
    bool IsPressedFirmly()
    {
        float firm = (7 - UserSettings.ForceTouchSensitivity.Value) / FullPressure;
        foreach (var touch in Scene.Input.Touches)
            if (touch.Phase is PointerPhase.Down or PointerPhase.Move && touch.Pressure > firm) return true;
        return false;
    }

    sealed class StateTouch : IState<K7_Fire>
    {
        public override void Enter()
        {
            Root.mReports.Bus(Event_LeftJoystickTouch, Root.OnLeftButtonTouch);
            Root.mReports.Bus(Event_RightJoystickTouch, Root.OnRightButtonTouch);
        }

        public override void Execute()
        {
            if (Root.ByPressure) Root.mIsRightButtonFire = Root.IsPressedFirmly();
        }

        public override void Exit() => Root.mReports.Dispose();
    }

    sealed class StateJoystick : IState<K7_Fire>
    {
        public override void Execute() => Root.mIsPadClick = Root.mDevice.Pad.Fire;
    }

    sealed class StateKeyboardMouse : IState<K7_Fire>
    {
        public override void Execute() => Root.mIsMouseClick = Root.mDevice.Keys.Fire;
    }

    sealed class StateGamePad : IState<K7_Fire>
    {
        public override void Enter()
        {
            Root.mReports.Bus(Event_GamePadFire, Root.OnPadFireButton);
            Root.mReports.Bus(Event_GamePadMouseLeftButton, Root.OnFireMouseButton);
        }

        public override void Exit() => Root.mReports.Dispose();
    }

    sealed class StateNone : IState<K7_Fire>;
}
