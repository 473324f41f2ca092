namespace Wheelhouse.Lab.Store;

/// <summary>Programs from outside, on the bus.</summary>
public enum DspReceiverEvent
{
    /// <summary>[<see cref="ZylScratchProject"/>]: it is in the lab's store now.</summary>
    GetDspPath,
}
