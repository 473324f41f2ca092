namespace Wheelhouse.Bridge;

/// <summary>One key's number on the wire, what can be done with it, and the class of its values where it has any.</summary>
public sealed record KeyPropertyAttribute(uint Value, ZylKeys Key, KeyAccessType AccessType, Type? DataType = null);
