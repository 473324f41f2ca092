namespace Wheelhouse.Frame;

/// <summary>A state that an <see cref="IStateMachine{TOwner, TKey}"/> makes by itself and that knows its owner.</summary>
public abstract class IState<TOwner> : IOwnedState<TOwner>
{
    protected TOwner Root { get; private set; } = default!;

    public void SetRoot(TOwner root) => Root = root;

    public virtual void Enter() { }

    /// <summary>What the owner does in every frame.</summary>
    public virtual void Execute() { }

    public virtual void Exit() { }

    void IOwnedState<TOwner>.Enter(TOwner owner) => Enter();

    void IOwnedState<TOwner>.Execute(TOwner owner) => Execute();

    void IOwnedState<TOwner>.Exit(TOwner owner) => Exit();
}
