using System.Globalization;
using Newtonsoft.Json;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>What the application sends with a command: a text, a number, a block of bytes, or nothing.</summary>
readonly ref struct Payload
{
    public string? Text { get; init; }
    public ulong? Number { get; init; }
    public ReadOnlySpan<byte> Record { get; init; }

    /// <summary>The value of a key that came as its JSON.</summary>
    public T Read<T>() where T : ZylParamValue, new() => JsonConvert.DeserializeObject<T>(Text ?? "") ?? new();

    public override string ToString() => Text ?? Number?.ToString(CultureInfo.InvariantCulture) ?? Convert.ToHexString(Record);
}
