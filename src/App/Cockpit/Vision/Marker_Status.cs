namespace Wheelhouse.Cockpit;

/// <summary>What the box of a marker does: waits for the rest of a report, shows, fades, or is hidden.</summary>
public enum Marker_Status { None, Detected, Mirage, Lost }
