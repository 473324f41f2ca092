namespace Wheelhouse.Frame;

/// <summary>A host's connections with its guests, or a guest's with its host. Guests count from 1; no number is reused.</summary>
public interface IRoomLine : IDisposable
{
    /// <summary>Seconds of silence after which a connection counts as lost.</summary>
    const int TimeoutSeconds = 8;

    /// <summary>Is told what happened on a line.</summary>
    interface IListener
    {
        /// <summary>
        /// Whether a machine that asks this host for a connection gets one. It hears at once if not, and the line keeps nothing of it.
        /// </summary>
        bool Admits(RoomMachine machine);

        void Connected(int peer, RoomMachine machine);
        void Received(int peer, ReadOnlySpan<byte> packet, bool reliable);

        /// <summary>A connection has ended, or a guest got none.</summary>
        /// <param name="refused">Whether the host said that it has no place for this guest.</param>
        void Disconnected(int peer, bool refused);
    }

    /// <summary>Tells what has happened since the last call.</summary>
    void Poll(IListener listener);

    /// <summary>Reliable packets arrive in order. The others may be lost, and must be shorter than 500 bytes.</summary>
    void Send(int peer, ReadOnlySpan<byte> packet, bool reliable);

    /// <summary>Ends a connection; packets that are still under way are lost. Only the other side is told.</summary>
    void Disconnect(int peer, bool refused);
}
