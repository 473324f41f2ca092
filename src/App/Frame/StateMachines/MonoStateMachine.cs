namespace Wheelhouse.Frame;

/// <summary>Keeps an owner in a state that lives in the scene, and remembers the one before.</summary>
public sealed class MonoStateMachine<TOwner>(TOwner root) : StateRunner<TOwner>(root)
{
    public IOwnedState<TOwner>? PreviousState { get; private set; }

    /// <summary>Enters the first state, for which no other is left.</summary>
    public void SetCurrentState(IOwnedState<TOwner> state) => Enter(state);

    /// <summary>Leaves the state for another one. A state that is missing or destroyed leaves the owner without any.</summary>
    public void ChangeState(IOwnedState<TOwner>? state)
    {
        if (!Lives(state)) Debuger.LogWarning("该状态不存在");
        if (state == CurrentState) return;
        ExitCurrent();
        PreviousState = CurrentState;
        Enter(state);
    }

    public void RevertToPreviousState() => ChangeState(PreviousState);
}
