namespace Wheelhouse.Frame;

/// <summary>Keeps an owner in one of its states, each known by a key.</summary>
public class StateMachine<TOwner, TKey>(TOwner root) : StateRunner<TOwner>(root) where TKey : struct, Enum
{
    readonly Dictionary<TKey, IOwnedState<TOwner>> states = [];

    public TKey CurrentStateKey { get; private set; }

    /// <summary>The state that was left for the current one.</summary>
    public TKey? LastStateKey { get; private set; }

    /// <summary>Adds a state for a key. The first one stays.</summary>
    public void Add(TKey key, IOwnedState<TOwner> state) => states.TryAdd(key, state);

    public IOwnedState<TOwner>? Get(TKey key) => states.GetValueOrDefault(key);

    /// <summary>Enters the first state, for which no other is left.</summary>
    public void SetCurrentState(TKey key)
    {
        var state = states[key];
        CurrentStateKey = key;
        Enter(state);
    }

    public void ChangeState(TKey key)
    {
        if (Get(key) is not { } state)
        {
            Debuger.LogWarning($"该状态不存在: {key}");
        }
        else if (state == CurrentState)
        {
            Debuger.LogWarning($"该状态已存在: {key}");
        }
        else
        {
            ExitCurrent();
            LastStateKey = CurrentStateKey;
            SetCurrentState(key);
        }
    }

    public void SetGlobalState(TKey key) => SetGlobalState(states[key]);

    public bool IsGlobalStateActive(TKey key) => IsGlobalStateActive(states[key]);

    /// <summary>Leaves the current state and forgets them all.</summary>
    public void End()
    {
        ExitCurrent();
        Enter(null);
        states.Clear();
    }
}
