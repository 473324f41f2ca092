using Wheelhouse.Bridge;

namespace Wheelhouse.Computer;

/// <summary>The way on which a device library's events reach the application, in order.</summary>
public interface ILibraryEvents
{
    void Send(ZylBridgeEvent e, ReadOnlySpan<char> text, ulong tag = 0);
    void Send(ZylBridgeEvent e, ReadOnlySpan<byte> bytes);
}
