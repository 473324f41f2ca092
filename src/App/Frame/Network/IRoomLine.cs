namespace Wheelhouse.Frame;

/// <summary>A host's connections with its guests, or a guest's with its host. Guests count from 1; no number is reused.</summary>
public interface IRoomLine : IDisposable
{
    /// <summary>Seconds of silence after which a connection counts as lost.</summary>
    const int TimeoutSeconds = 8;

    /// <summary>
    /// Connections that a host takes from one other machine, so that nobody can take them all: one that was just lost still counts for a
    /// while. Windows on the host's own machine are not limited.
    /// </summary>
    const int MostOfOne = 2;

    /// <summary>Is told what happened on a line.</summary>
    interface IListener
    {
        void Connected(int peer);
        void Received(int peer, ReadOnlySpan<byte> packet, bool reliable);

        /// <param name="refused">Whether the host said that it has no place for this guest.</param>
        void Disconnected(int peer, bool refused);
    }

    /// <summary>Tells what has happened since the last call.</summary>
    void Poll(IListener listener);

    /// <summary>Reliable packets arrive in order. The others may be lost, and must be shorter than 500 bytes.</summary>
    void Send(int peer, ReadOnlySpan<byte> packet, bool reliable);

    /// <summary>Ends a connection; packets that are still under way are lost. Only the other side is told.</summary>
    void Disconnect(int peer, bool refused);

    /// <summary>Takes no more connections from the address of a peer that does harm. The one that it has goes on.</summary>
    /// <returns>What takes them again.</returns>
    Action ShutOut(int peer);
}
