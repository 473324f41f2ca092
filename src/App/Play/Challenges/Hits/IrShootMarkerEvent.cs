namespace Wheelhouse.Play;

/// <summary>What the overlays that decide about hits tell the judges.</summary>
public enum IrShootMarkerEvent
{
    /// <summary>[int]: the id of the marker that was hit</summary>
    IrShootMarkerEventID_ShotTarget,
}
