using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The form in which a value goes to the device library.</summary>
public enum ZylParamValueType { String, Number, Struct, Other }

/// <summary>
/// The value of a robot key. Its JSON is made of the marked members, under their own names and in their order.
/// A single value is also a text, which reads as a switch or a number.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public class ZylParamValue(string text = "")
{
    public ZylParamValue(long number) : this(number.ToString(CultureInfo.InvariantCulture)) { }

    /// <summary>The text form. It has another name for JSON, or the reader would take a reply's "Value" for it and skip that.</summary>
    [JsonIgnore, JsonProperty("text form")]
    public string Value { get; set; } = text;

    /// <summary>Whether the last <see cref="Decode"/> could read its text.</summary>
    public bool IsValid { get; set; }

    // Parsed when asked for: of most values, nobody asks
    public string StringValue => Value;
    public bool BoolValue => LongValue > 0;
    public int IntValue => (int)LongValue;
    public long LongValue => long.TryParse(Digits, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : 0;
    public float FloatValue => float.TryParse(Digits, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
    public double DoubleValue => FloatValue;

    /// <summary>The text of a number; a truth value counts as 1 or 0.</summary>
    string Digits => !bool.TryParse(StringValue, out bool on) ? StringValue
        : on ? "1"
        : "0";

    /// <summary>Says which of the three forms below the value travels in.</summary>
    public ZylParamValueType EncodeType { get; set; }

    /// <summary>The value as text. Empty, and an error in the log, when a member can't be written.</summary>
    public virtual string Encode()
    {
        try { return JsonConvert.SerializeObject(this); }
        catch (JsonException error)
        {
            Debuger.LogError($"Error: Encode Exception {error.Message}");
            return "";
        }
    }

    public virtual ulong EncodeNumber() => 0;
    public virtual byte[] EncodeStruct() => [];

    /// <summary>Takes the member "value" of a JSON text as the text form. Always true here: see <see cref="IsValid"/>.</summary>
    public virtual bool Decode(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            Value = "";
            return true;
        }
        string? member = SingleMember(text);
        Value = member ?? Value;
        IsValid = member is not null;
        Debuger.Log(IsValid ? $"QX: Decode succeeded: {Value}" : $"QX: Decode failed: {text}");
        return true;
    }

    static string? SingleMember(string json)
    {
        using var reader = ZylValueReader.Open(json);
        try { return (JObject.Load(reader)["value"] as JValue)?.ToString(CultureInfo.InvariantCulture); }
        catch (JsonException) { return null; }
    }

    /// <summary>A number's bits at their place in a packed one.</summary>
    protected static ulong Bits(int number, int first) => (ulong)(uint)number << first;
    protected static ulong Bits(bool on, int first) => Bits(on ? 1 : 0, first);

    public override string ToString() => StringValue;
}
