using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>What the application sends with a word: a text, a number, a block of bytes, or nothing.</summary>
readonly ref struct Payload
{
    public string? Text { get; init; }
    public ulong? Number { get; init; }
    public ReadOnlySpan<byte> Record { get; init; }

    /// <summary>The value of a key that came as its JSON.</summary>
    public T Read<T>() where T : ZylParamValue, new() => JsonConvert.DeserializeObject<T>(Text ?? "") ?? new();

    public override string ToString() => Text ?? Number?.ToString(CultureInfo.InvariantCulture) ?? Convert.ToHexString(Record);
}

/// <summary>Texts as the application reads them: UTF-8 and a NUL.</summary>
static class Utf8Text
{
    /// <returns>The bytes written; 0 when they don't fit.</returns>
    public static int Write(this string text, Span<byte> to)
    {
        if (!Encoding.UTF8.TryGetBytes(text, to, out int length) || length == to.Length) return 0;
        to[length] = 0;
        return length + 1;
    }
}
