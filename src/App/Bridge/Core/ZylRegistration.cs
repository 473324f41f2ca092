namespace Wheelhouse.Bridge;

/// <summary>Listens in an owner's name for one of its handlers, so that removing that handler leaves the owner's others.</summary>
public sealed record ZylRegistration(object Owner, Delegate Handler);
