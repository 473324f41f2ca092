namespace Wheelhouse.Bridge;

/// <summary>The form of a key's reply, in the highest byte of its tag.</summary>
public enum ZylBridgeDataType { String, Number }
