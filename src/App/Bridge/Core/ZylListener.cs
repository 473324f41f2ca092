namespace Wheelhouse.Bridge;

/// <summary>One callback for a key's values, and the objects that want it called.</summary>
/// <param name="Name">The class of the first of them, for the log.</param>
sealed record ZylListener(string Name, Action<ZylResult> Callback)
{
    public List<object> Owners { get; } = [];
}
