namespace Wheelhouse.Frame;

/// <summary>The network on which battle rooms are announced and played: the machine's own, or one in memory.</summary>
public interface IRoomNetwork
{
    /// <summary>Takes guests; null when the port can't be had.</summary>
    IRoomLine? Listen(string address, int port);

    /// <summary>Begins to connect to a host, which is peer 0; null when that can't even be tried.</summary>
    IRoomLine? Connect(string address, int port);

    /// <param name="address">Where this machine's own announcements come from.</param>
    /// <param name="port">Shared by all instances of the program.</param>
    IRoomAir OpenAir(string address, int port);

    /// <summary>
    /// Whether two addresses are on different networks of this machine. One machine is heard from both then; on the same network they
    /// belong to two.
    /// </summary>
    bool AreApart(string one, string other);
}
