using Engine;

namespace Wheelhouse.Frame;

/// <summary>A state that lives in the scene, for a <see cref="MonoStateMachine{TOwner}"/>; override what it needs.</summary>
public abstract class MonoState<TOwner> : Component, IOwnedState<TOwner>
{
    public virtual void Enter(TOwner owner) { }

    public virtual void Execute(TOwner owner) { }

    public virtual void Exit(TOwner owner) { }
}
