namespace Wheelhouse.Bridge;

/// <summary>One callback for a key's values, and the objects that want it called.</summary>
sealed record ZylListener(Action<ZylResult> Callback)
{
    public List<object> Owners { get; } = [];
}
