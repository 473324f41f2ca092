namespace Wheelhouse.Frame;

/// <summary>
/// The floor that the virtual robots of one room share: the room's connections carry small messages between them, which only robots
/// read. Real robots stand on a real floor and need none. All calls come on the main thread.
/// </summary>
public interface IFloor
{
    /// <summary>Bytes that a message has at most.</summary>
    const int LongestMessage = 64;

    /// <summary>
    /// Sends a message to all other robots of the room. Reliable ones arrive in order; the others may be lost or overtake each other.
    /// </summary>
    delegate void Tell(ReadOnlySpan<byte> message, bool reliable);

    /// <summary>Tells the robot that this machine is in a room, until <see cref="Leave"/>.</summary>
    /// <param name="peer">The sender that the others hear: 0 on the host, and never given twice in a room.</param>
    /// <param name="tell">The way to the others.</param>
    void Enter(int peer, Tell tell);

    /// <summary>Tells before each match the id that the host has given a machine's player. Its robot may go by no other.</summary>
    void Introduce(int sender, int playerID);

    /// <summary>Brings another robot's message. The host vouches for the sender; nobody has checked the bytes.</summary>
    void Hear(int sender, ReadOnlySpan<byte> message);

    /// <summary>Tells that a machine has left the room; nothing more is heard from it.</summary>
    void Gone(int sender);

    void Leave();
}
