namespace Wheelhouse.Bridge;

/// <summary>A reply as text, and the code of the request that it answers.</summary>
public sealed record ZylCallBackData(uint Code, string? Result);
