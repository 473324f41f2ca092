namespace Wheelhouse.Frame;

/// <summary>What an owner does while it is in one state.</summary>
public interface IOwnedState<in TOwner>
{
    void Enter(TOwner owner);

    /// <summary>What the owner does in every frame.</summary>
    void Execute(TOwner owner);

    void Exit(TOwner owner);
}
