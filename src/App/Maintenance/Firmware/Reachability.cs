namespace Wheelhouse.Maintenance;

/// <summary>The kind of network by which the firmware server can be reached.</summary>
public enum Reachability { None, Carrier, Local }
