namespace Wheelhouse.Bridge;

/// <summary>Programs from outside, on the bus.</summary>
public enum DspReceiverEvent
{
    /// <summary>[<see cref="Frame.ZylScratchProject"/>]: it is in the lab's store now.</summary>
    GetDspPath,
}
