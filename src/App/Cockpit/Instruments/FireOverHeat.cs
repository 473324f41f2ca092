using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The blaster's heat as a ring around the reticle, with a button that cools it. Both show only while it is warm.</summary>
public sealed class FireOverHeat : Component
{
    public enum State { Standy, Shooting, OverHeat, Waitting }

    /// <summary>The heat at which the robot locks its blaster.</summary>
    const int FullHeat = 2000;

    /// <summary>The part of the full heat from which the gauge warns.</summary>
    const float Hot = 0.8f;

    [At("temperature")] readonly Node mTemperatureRect = null!;
    [At("temperature/Image")] readonly Arc mTemperatureImage = null!;
    [At("ButtonOverheatCoolDown")] readonly Button mButtonOverheatCoolDown = null!;
    [At("ButtonOverheatCoolDown/image2")] readonly Arc mCoolDownImage = null!;
    [At(".")] readonly CanvasGroup mGroup = null!;
    [At(".")] readonly States mLooks = null!;
    [At("temperature")] readonly Animator mAnimator = null!;
    readonly IControl mController = ControllerFactory.Current;
    readonly Warnings mWarnings = Application.Current.Part<Sounds>().Warnings;
    IStateMachine<FireOverHeat, State>? mStateMachine;
    Node? mReticleRect;

    public State Current => mStateMachine?.CurrentStateKey ?? State.Standy;

    /// <summary>The heat that fills the ring; 0 until the robot's first report. Each report puts its own back.</summary>
    public int MaxValue { get; set; }

    public int Value
    {
        get;
        set
        {
            field = value;
            float part = MaxValue == 0 ? 0 : (float)value / MaxValue;
            mTemperatureImage.Value = part;
            mCoolDownImage.Value = part;
            mGroup.Alpha = value == 0 ? 0 : 1;
            mLooks.Set("hot", part >= Hot);
            mWarnings.Heat(part);
        }
    }

    protected override void OnStart()
    {
        mStateMachine = new(this);
        this.Robot(ZylKeys.ZylVyrmekSystemGunCoolDown, OnGunCoolDown);
        this.Bus(Event_ReticleTypeChange, OnReticleTypeChange);
        this.Bus(Event_GamePadC1, OnGamePadC1);
        // Each assignment is told, so the reticle says again where it is
        UserSettings.ReticleType.Value = UserSettings.ReticleType.Value;
    }

    protected override void OnUpdate(float seconds)
    {
        if (mReticleRect is not null) mTemperatureRect.Pos = mReticleRect.Pos;
        mStateMachine!.Execute();
    }

    void Show(State state)
    {
        mButtonOverheatCoolDown.Node.Active = state != State.Standy;
        mLooks.Set("cooling", state == State.Waitting);
        mLooks.Set("locked", state == State.OverHeat);
        mAnimator.Play(state == State.OverHeat ? "Overheat" : "Standy");
    }

    void OnGunCoolDown(int heat)
    {
        MaxValue = FullHeat;
        Value = heat;
    }

    void OnOverheatCoolDown()
    {
        if (Current == State.Shooting) mStateMachine!.ChangeState(State.Waitting);
    }

    /// <summary>A page that lies over this one may have a reticle of its own.</summary>
    void OnReticleTypeChange(ReticleType type, Node mark)
    {
        if (mReticleRect is null or { Destroyed: true } || mark.Parent == mReticleRect.Parent) mReticleRect = mark;
    }

    void OnGamePadC1(bool down)
    {
        if (down) WinButtonClick.ButtonInvoke(mButtonOverheatCoolDown);
    }

    sealed class StateStandy : IState<FireOverHeat>
    {
        public override void Enter()
        {
            Root.Show(State.Standy);
            Root.mController.VyrmekSystemResetBarrelOverheat();
        }

        public override void Execute()
        {
            if (Root.Value != 0) Root.mStateMachine!.ChangeState(State.Shooting);
        }
    }

    sealed class StateShooting : IState<FireOverHeat>
    {
        public override void Enter() => Root.Show(State.Shooting);

        public override void Execute()
        {
            if (Root.Value == 0) Root.mStateMachine!.ChangeState(State.Standy);
            else if (Root.Value == Root.MaxValue) Root.mStateMachine!.ChangeState(State.OverHeat);
        }
    }

    /// <summary>Lasts until the robot reports a cold barrel.</summary>
    abstract class CoolingState : IState<FireOverHeat>
    {
        public override void Execute()
        {
            if (Root.Value == 0) Root.mStateMachine!.ChangeState(State.Standy);
        }

        public override void Exit() => Root.Scene.PlaySound("cooled");
    }

    sealed class StateOverHeat : CoolingState
    {
        public override void Enter()
        {
            Root.Show(State.OverHeat);
            Root.Scene.PlaySound("heat_lock");
        }
    }

    sealed class StateWaitting : CoolingState
    {
        public override void Enter()
        {
            Root.Show(State.Waitting);
            EventMachine.SendEvent(Event_RobotOverheatCoolDown);
            Root.mController.SendVyrmekSystemBarrelCoolDown();
        }
    }
}
