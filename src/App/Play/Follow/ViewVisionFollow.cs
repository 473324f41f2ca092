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

    [At(".")] readonly States looks = null!;
    [At("ViewFollow")] readonly VideoArea picture = null!;
    [At("ViewFollow/AutoFollowPanel")] readonly Node clearArea = null!;
    [At("Close")] readonly Button close = null!;
    readonly RobotLock gun = new(CommonEventID.Event_RobotLockGun);
    VisionDetection? boxes;
    K7_Joystick? sticks;
    IStateMachine<ViewVisionFollow, State> mStateMachine = null!;
    int countdown;

    public State Current => mStateMachine.CurrentStateKey;

    /// <summary>Without a pointer to choose with, these choose the box in the middle.</summary>
    /// <remarks>The press that has just closed a tip or a prompt chooses nobody.</remarks>
    bool ChoosesNearest => !Scene.Focus.Acted && Scene.Input is var input && (input.WentDown(Key.Return) || input.WentDown(Key.KeypadEnter)
        || input.WentDown(PadButton.A) || input.WentDown(Key.MouseLeft) && InputDevice.Instance is { Keys.Fire: true });

    public void SetFPVSize(bool fullDisplay) => clearArea.Size = ClearPart * Common.GetFPVSize(fullDisplay, Node.Size);

    protected override void OnCreate()
    {
        var page = Node.GetInParents<CockpitView>()?.Node;
        (sticks, boxes) = (page?.GetAll<K7_Joystick>().First(), page?.GetAll<VisionDetection>().First());
        clearArea.AnchorMin = clearArea.AnchorMax = (clearArea.AnchorMin + clearArea.AnchorMax) / 2;
        mStateMachine = new(this);
        OnAutoFollowStateChange((int)State.Search);
        EventMachine.SendEvent(Event_UI2AutoFollow, true);
        this.Bus(Event_RobotAutoFollowStateChange, OnAutoFollowStateChange);
        this.Bus(Event_CloseAutoFollow, OnCloseAutoFollow);
        this.Bus(ElementEventID.Event_JoystickValue, OnJoystick);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (picture.Running) SetFPVSize(picture.IsFullDisplay);
        // Nothing is chosen through a prompt or a page that lies over the cockpit
        if (ChoosesNearest && !Scene.Focus.Acted && Scene.Focus.IsReachable(close.Node)) boxes?.TapNearest();
    }

    protected override void OnDestroy()
    {
        EventMachine.SendEvent(Event_UI2AutoFollow, false);
        mStateMachine.ChangeState(State.None);
    }

    void OnAutoFollowStateChange(int state)
    {
        if ((State)state == Current) return;
        looks.Set($"{Current}", false);
        mStateMachine.ChangeState((State)state);
        looks.Set($"{Current}", true);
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
            Root.sticks?.JoystickSize = strength;
            Root.gun.Held = holdsFire;
        }
    }

    sealed class StateNone() : StickState(Vector4.One, holdsFire: false);

    sealed class StateSearch() : StickState(new(0.5f));

    sealed class StateLockTarget() : StickState(new(0.5f));

    /// <summary>A robot that follows steers by itself; only sideways is left to the user.</summary>
    sealed class StateFollowTarget() : StickState(new(0.5f, 0, 0, 0));
}
