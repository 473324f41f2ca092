namespace Wheelhouse.Cockpit;

/// <summary>What the marker overlay can be asked to do.</summary>
public enum VisionDetectionEvent
{
    /// <summary>[int marker id, bool show]: the sign inside a box; the id -1 hides all signs</summary>
    VDEvent_ShowImage,
}
