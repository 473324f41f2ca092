namespace Wheelhouse.Frame;

/// <summary>Keeps an owner in a state that lives in the scene, and remembers the one before.</summary>
public sealed class MonoStateMachine<TOwner>(TOwner root) : StateRunner<TOwner>(root)
{
    public IOwnedState<TOwner>? PreviousState { get; private set; }

    /// <summary>For the first state: nothing is left for it.</summary>
    public void SetCurrentState(IOwnedState<TOwner> state) => Enter(state);

    /// <summary>With none, or a destroyed one, the owner is left without a state.</summary>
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
