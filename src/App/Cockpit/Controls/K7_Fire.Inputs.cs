using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.ElementEventID;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>Everything by which a user asks to fire. Only what belongs to the control device counts.</summary>
public sealed partial class K7_Fire
{
    /// <summary>In the order of <see cref="ControllerType"/>; the last one hears nothing.</summary>
    public enum State { Touch, Joystick, KeyboardMouse, GamePad, None }

    /// <summary>The hardest press that a screen can tell, on the scale of the setting.</summary>
    const float FullPressure = 20 / 3f;

    IStateMachine<K7_Fire, State> mStateMachine = null!;
    bool mIsLeftButtonFire, mIsRightButtonFire, mIsPadClick, mIsMouseClick;

    /// <summary>A press that was over before the frame counts once.</summary>
    bool mTapped;

    /// <summary>A firm press anywhere fires in place of the buttons.</summary>
    bool ByPressure => UserSettings.ForceTouch.Value && mDevice.FeelsPressure;

    void ListenToInputs()
    {
        mStateMachine = new(this);
        SetControllerType(UserSettings.Controller.Value);
        this.Watch(UserSettings.Controller, SetControllerType);
        this.Watch(UserSettings.ForceTouch, Set3DTouchSetting);
        this.Bus(Event_GamePadIsConnect, OnGamePadConnect);
    }

    /// <summary>Whether this frame is to fire.</summary>
    bool ReadInputs()
    {
        mStateMachine.Execute();
        ShowFireButton(mStateMachine.CurrentStateKey == State.Touch);
        bool wanted = mIsLeftButtonFire || mIsRightButtonFire || mIsPadClick || mIsMouseClick || mTapped;
        mTapped = false;
        return wanted;
    }

    void ReleaseInputs() => mIsLeftButtonFire = mIsRightButtonFire = mIsPadClick = mIsMouseClick = mTapped = false;

    void SetControllerType(ControllerType type)
    {
        var state = (State)type;
        if (state == mStateMachine.CurrentStateKey) return;
        ReleaseInputs();
        mStateMachine.ChangeState(state);
    }

    /// <summary>A press that began under the other rule would never end.</summary>
    void Set3DTouchSetting(bool on) => ReleaseInputs();

    void ShowFireButton(bool show)
    {
        bool shown = mLeftButton.Active = mRightButton.Active = show && !ByPressure;
        mLeftButton.Get<States>()!.Set("pressed", shown && mIsLeftButtonFire);
        mRightButton.Get<States>()!.Set("pressed", shown && mIsRightButtonFire);
    }

    void OnLeftButtonTouch(bool down, Vector2 place) => Touch(ref mIsLeftButtonFire, mLeftButton, down, place);
    void OnRightButtonTouch(bool down, Vector2 place) => Touch(ref mIsRightButtonFire, mRightButton, down, place);
    void OnPadFireButton(bool down) => mTapped |= mIsPadClick = down;
    void OnFireMouseButton(bool down) => mTapped |= mIsMouseClick = down;
    void OnGamePadConnect(bool connected) => mIsPadClick &= connected;

    /// <summary>The buttons lie over the sticks and leave their fingers to them, so that one thumb aims and fires.</summary>
    void Touch(ref bool held, Node button, bool down, Vector2 place)
    {
        if (!down || !ByPressure && button.Contains(place)) mTapped |= held = down;
    }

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
            EventMachine.Register(Event_LeftJoystickTouch, Root.OnLeftButtonTouch);
            EventMachine.Register(Event_RightJoystickTouch, Root.OnRightButtonTouch);
        }

        public override void Execute()
        {
            if (Root.ByPressure) Root.mIsRightButtonFire = Root.IsPressedFirmly();
        }

        public override void Exit()
        {
            EventMachine.Unregister(Event_LeftJoystickTouch, Root.OnLeftButtonTouch);
            EventMachine.Unregister(Event_RightJoystickTouch, Root.OnRightButtonTouch);
        }
    }

    sealed class StateJoystick : IState<K7_Fire>
    {
        public override void Execute() => Root.mIsRightButtonFire = Root.mDevice.Pad.Fire;
    }

    sealed class StateKeyboardMouse : IState<K7_Fire>
    {
        public override void Execute() => Root.mIsRightButtonFire = Root.mDevice.Keys.Fire;
    }

    sealed class StateGamePad : IState<K7_Fire>
    {
        public override void Enter()
        {
            EventMachine.Register(Event_GamePadFire, Root.OnPadFireButton);
            EventMachine.Register(Event_GamePadMouseLeftButton, Root.OnFireMouseButton);
        }

        public override void Exit()
        {
            EventMachine.Unregister(Event_GamePadFire, Root.OnPadFireButton);
            EventMachine.Unregister(Event_GamePadMouseLeftButton, Root.OnFireMouseButton);
        }
    }

    sealed class StateNone : IState<K7_Fire>;
}
