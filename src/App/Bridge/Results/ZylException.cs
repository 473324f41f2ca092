namespace Wheelhouse.Bridge;

/// <summary>A key or a value that was used in a way the protocol doesn't allow.</summary>
public sealed class ZylException(string? message = null, Exception? inner = null) : Exception(message, inner);
