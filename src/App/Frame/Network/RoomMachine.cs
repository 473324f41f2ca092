namespace Wheelhouse.Frame;

/// <summary>The machine at the other end of a connection.</summary>
/// <param name="Address">Its address on the network.</param>
/// <param name="IsOwn">Whether it is this one, with another window of the program.</param>
public readonly record struct RoomMachine(string Address, bool IsOwn);
