using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Wheelhouse.Bridge;

/// <summary>Has a serializer refuse a list of records with a null in it, so that nobody who uses the list has to look.</summary>
sealed class NoNullEntries : DefaultContractResolver
{
    /// <summary>Leaves a member at its default where the JSON says null.</summary>
    public static JsonSerializer Serializer { get; } =
        new() { NullValueHandling = NullValueHandling.Ignore, ContractResolver = new NoNullEntries() };

    protected override JsonArrayContract CreateArrayContract(Type type)
    {
        var contract = base.CreateArrayContract(type);
        contract.OnDeserializedCallbacks.Add(static (list, _) =>
        {
            if (list is IEnumerable<object?> entries && entries.Contains(null)) throw new JsonSerializationException("A list holds a null");
        });
        return contract;
    }
}
