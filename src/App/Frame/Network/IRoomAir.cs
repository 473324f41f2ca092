namespace Wheelhouse.Frame;

/// <summary>Broadcasts to every instance of the program on the local networks, and hears theirs.</summary>
public interface IRoomAir : IDisposable
{
    void Announce(byte[] text);

    /// <summary>The oldest announcement that has not been taken yet, with its sender's address.</summary>
    bool TryHear(out (string Address, byte[] Text) heard);
}
