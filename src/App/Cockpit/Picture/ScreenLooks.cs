using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Gives a live picture noise without a robot, grey while it is out, frost while it waits. A clear one has no shader.</summary>
public sealed partial class ScreenLooks : Component
{
    public enum State { normal = 1, dead, wait }

    const float NoiseRate = 10;

    [At(".")] readonly Image mImage = null!;
    [At(".")] readonly LivePicture mPicture = null!;
    readonly StateMachine<ScreenLooks, State> mStateMachine;
    readonly Look[] mLooks = [new StateNormal(), new StateDead(), new StateWait()];

    public ScreenLooks()
    {
        mStateMachine = new(this);
        foreach (var state in Enum.GetValues<State>()) mStateMachine.Add(state, mLooks[state - State.normal]);
        mStateMachine.SetCurrentState(State.normal);
    }

    public State Current => mStateMachine.CurrentStateKey;

    /// <summary>
    /// How noisy the picture is, from 0 to 1. The noise dies away by itself, unless there is no robot or the picture is jammed.
    /// </summary>
    public float Noise { get; set; }

    /// <summary>Whether the picture is jammed.</summary>
    public bool IsInterferance { get; set; }

    /// <summary>Whether the waiting picture is frosted; the bus switches it while the picture waits.</summary>
    public bool Fuzzy { get; set; }

    public void SetStateNormal() => SetState(State.normal);
    public void SetStateDead() => SetState(State.dead);
    public void SetStateWait() => SetState(State.wait);

    public void SetState(State state)
    {
        if (state != Current) mStateMachine.ChangeState(state);
    }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_Effect_FPVFnuzzy, OnFuzzy);

    protected override void OnUpdate(float seconds)
    {
        Noise = IsInterferance || !mPicture.IsConnect ? 1 : Noise.Towards(0, NoiseRate * seconds);
        mStateMachine.Execute();
    }

    protected override void OnDraw(IGraphics graphics) => mImage.Look = mLooks[Current - State.normal].Draw(this, graphics);

    protected override void OnDestroy()
    {
        foreach (var look in mLooks) look.Dispose();
    }

    void OnFuzzy(bool fuzzy)
    {
        if (Current == State.wait) Fuzzy = fuzzy;
    }
}
