using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>An outcome and the code of the request that it answers.</summary>
public sealed record ZylData(uint Code, ZylResultData Result)
{
    /// <summary>Logs the reason when it is false.</summary>
    public bool Success()
    {
        if (Result.ErrorCode != 0) Debuger.LogWarning($"zyl data error : {Result.ErrorDesc}");
        return Result.ErrorCode == 0;
    }
}
