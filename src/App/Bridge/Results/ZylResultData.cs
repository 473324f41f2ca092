namespace Wheelhouse.Bridge;

/// <summary>The outcome of a key operation, with its value not decoded yet.</summary>
public sealed record ZylResultData(uint Key, int ErrorCode, string? ErrorDesc, string? Value);
