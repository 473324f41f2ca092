namespace Wheelhouse.Frame;

/// <summary>A state that does nothing yet; override what it needs.</summary>
public class State<TOwner> : IOwnedState<TOwner>
{
    public virtual void Enter(TOwner owner) { }

    public virtual void Execute(TOwner owner) { }

    public virtual void Exit(TOwner owner) { }
}
