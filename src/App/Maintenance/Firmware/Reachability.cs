namespace Wheelhouse.Maintenance;

/// <summary>By what kind of network the firmware server can be reached.</summary>
public enum Reachability { None, Carrier, Local }
