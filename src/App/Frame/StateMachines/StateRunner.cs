using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>An owner's current state and the global states that run beside it.</summary>
public abstract class StateRunner<TOwner>(TOwner root)
{
    readonly List<IOwnedState<TOwner>> globalStates = [];

    public IOwnedState<TOwner>? CurrentState { get; private set; }

    public IReadOnlyList<IOwnedState<TOwner>> GlobalStates => globalStates;

    public bool IsGlobalStateActive(IOwnedState<TOwner> state) => globalStates.Contains(state);

    public void SetGlobalState(IOwnedState<TOwner> state)
    {
        if (IsGlobalStateActive(state)) return;
        state.Enter(root);
        globalStates.Add(state);
    }

    public void RemoveGlobalState(IOwnedState<TOwner>? state)
    {
        if (state is null || !IsGlobalStateActive(state)) return;
        state.Exit(root);
        globalStates.Remove(state);
    }

    /// <summary>Runs the states in every frame: the global ones in the order they came, then the current one.</summary>
    public void Execute()
    {
        foreach (var state in globalStates)
            if (Lives(state)) state.Execute(root);
        if (Lives(CurrentState)) CurrentState.Execute(root);
    }

    /// <summary>Makes a state the current one, and enters it after that, so that it may change again at once.</summary>
    protected void Enter(IOwnedState<TOwner>? state)
    {
        CurrentState = state;
        if (Lives(state)) state.Enter(root);
    }

    protected void ExitCurrent()
    {
        if (Lives(CurrentState)) CurrentState.Exit(root);
    }

    /// <summary>Whether a state can still run. One on a node of the scene may have been destroyed with it.</summary>
    protected static bool Lives([NotNullWhen(true)] IOwnedState<TOwner>? state) =>
        state is not (null or ILive { Destroyed: true });
}
