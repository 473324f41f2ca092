namespace Wheelhouse.Bridge;

/// <summary>Numbers requests, and keeps for each the one who waits for the reply.</summary>
sealed class ZylPendingReplies
{
    readonly Dictionary<uint, Action<ZylResult>> completions = [];
    uint last;

    public uint Add(Action<ZylResult>? completion)
    {
        last++;
        if (completion != null) completions[last] = completion;
        return last;
    }

    public void Complete(uint number, ZylResult result)
    {
        if (completions.Remove(number, out var completion)) completion(result);
    }
}
