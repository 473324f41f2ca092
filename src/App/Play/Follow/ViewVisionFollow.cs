using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Play.SPEventID;

namespace Wheelhouse.Play;

/// <summary>Lies over the cockpit during following: says what to do next, weakens the sticks and holds the fire.</summary>
public sealed class ViewVisionFollow : Component
{
    public enum State { None, Search, LockTarget, FollowTarget }

    /// <summary>The distance is sent with every third reading of the sticks.</summary>
    const int DistanceEvery = 3;

    /// <summary>The part of the picture that stays clear while the robot searches.</summary>
    const float ClearPart = 0.7f;

    [At(".")] readonly States mLooks = null!;
    [At("ViewFollow")] readonly VideoArea mPicture = null!;
    [At("ViewFollow/AutoFollowPanel")] readonly Node mClearArea = null!;
    [At("Close")] readonly Button mClose = null!;
    readonly RobotLock mGun = new(CommonEventID.Event_RobotLockGun);
    VisionDetection? mBoxes;
    K7_Joystick? mSticks;
    IStateMachine<ViewVisionFollow, State> mStateMachine = null!;
    int countdown;

    public State Current => mStateMachine.CurrentStateKey;

    /// <summary>Whether a key or a button chooses the person in the middle, for a player who has no pointer to choose with.</summary>
    /// <remarks>The press that has just closed a tip or a prompt chooses nobody.</remarks>
    bool ChoosesNearest => !Scene.Focus.Acted && Scene.Input is var input && (input.WentDown(Key.Return) || input.WentDown(Key.KeypadEnter)
        || input.WentDown(PadButton.A) || input.WentDown(Key.MouseLeft) && InputDevice.Instance is { Keys.Fire: true });

    public void SetFPVSize(bool fullDisplay) => mClearArea.Size = ClearPart * Common.GetFPVSize(fullDisplay, Node.Size);

    protected override void OnCreate()
    {
        var page = Node.GetInParents<CockpitView>()?.Node;
        mSticks = page?.GetAll<K7_Joystick>().First();
        mBoxes = page?.GetAll<VisionDetection>().First();
        mClearArea.AnchorMin = mClearArea.AnchorMax = (mClearArea.AnchorMin + mClearArea.AnchorMax) / 2;
        mStateMachine = new(this);
        OnAutoFollowStateChange((int)State.Search);
        EventMachine.SendEvent(Event_UI2AutoFollow, true);
        this.Bus(Event_RobotAutoFollowStateChange, OnAutoFollowStateChange);
        this.Bus(Event_CloseAutoFollow, OnCloseAutoFollow);
        this.Bus(ElementEventID.Event_JoystickValue, OnJoystick);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (mPicture.Running) SetFPVSize(mPicture.IsFullDisplay);
        // Nothing is chosen through a prompt or a page that lies over the cockpit
        if (ChoosesNearest && !Scene.Focus.Acted && Scene.Focus.IsReachable(mClose.Node)) mBoxes?.TapNearest();
        // While one drives, Start is the gamepad's Escape
        if (!Scene.Focus.Acted && Scene.Input.WentDown(PadButton.Start)) WinButtonClick.ButtonInvoke(mClose);
    }

    protected override void OnDestroy()
    {
        EventMachine.SendEvent(Event_UI2AutoFollow, false);
        mStateMachine.ChangeState(State.None);
    }

    void OnAutoFollowStateChange(int state)
    {
        if ((State)state == Current) return;
        mLooks.Set($"{Current}", false);
        mStateMachine.ChangeState((State)state);
        mLooks.Set($"{Current}", true);
    }

    void OnCloseAutoFollow() => Node.Destroy();

    void OnJoystick(Vector4 values)
    {
        if (Current != State.FollowTarget) return;
        countdown = (countdown + 1) % DistanceEvery;
        if (countdown == 0) EventMachine.SendEvent(Event_UIVisionDistance, values.Y);
    }

    abstract class StickState(Vector4 strength, bool holdsFire = true) : IState<ViewVisionFollow>
    {
        public override void Enter()
        {
            Root.mSticks?.JoystickSize = strength;
            Root.mGun.Held = holdsFire;
        }
    }

    sealed class StateNone() : StickState(Vector4.One, holdsFire: false);

    sealed class StateSearch() : StickState(new(0.5f));

    sealed class StateLockTarget() : StickState(new(0.5f));

    /// <summary>A robot that follows steers by itself; only sideways is left to the user.</summary>
    sealed class StateFollowTarget() : StickState(new(0.5f, 0, 0, 0));
}
