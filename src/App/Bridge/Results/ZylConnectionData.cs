namespace Wheelhouse.Bridge;

/// <summary>What one of the connection keys reports.</summary>
public sealed record ZylConnectionData(uint Key, int Value, int ErrorCode, string? ErrorDesc);
