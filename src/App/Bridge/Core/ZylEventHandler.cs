namespace Wheelhouse.Bridge;

/// <summary>Someone who takes events of the device library.</summary>
public interface ZylEventHandler
{
    /// <summary>Runs on the library's thread, and the data is gone afterwards: copy it and hand the work to the main thread.</summary>
    void OnEventCallback(ZylBridgeEvent e, ReadOnlySpan<byte> data, ulong tag);
}
