using System.Globalization;
using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>The form in which a value goes to the device library.</summary>
public enum ZylParamValueType { String, Number, Struct }

/// <summary>
/// The value of a robot key. Its JSON is made of the marked members, under their own names and in their order.
/// A single value is also a text, which reads as a switch or a number.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public class ZylParamValue(string text = "")
{
    public string StringValue { get; protected set; } = text;
    public bool BoolValue => LongValue > 0;
    public int IntValue => (int)LongValue;
    public long LongValue => long.TryParse(Digits, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : 0;
    public float FloatValue => float.TryParse(Digits, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;

    string Digits => bool.TryParse(StringValue, out bool on) ? on ? "1" : "0" : StringValue;

    /// <summary>Says which of the three forms below the value travels in.</summary>
    public virtual ZylParamValueType EncodeType => ZylParamValueType.String;

    public string Encode() => JsonConvert.SerializeObject(this);
    public virtual ulong EncodeNumber() => 0;
    public virtual byte[] EncodeStruct() => [];

    /// <summary>A number's bits at their place in a packed one.</summary>
    protected static ulong Bits(int number, int first) => (ulong)(uint)number << first;
    protected static ulong Bits(bool on, int first) => Bits(on ? 1 : 0, first);

    public override string ToString() => StringValue;
}
