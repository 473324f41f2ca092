using System.Globalization;
using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>A value with a single member, which is also its text.</summary>
public abstract class ZylSingleParamValue<T>(T start) : ZylParamValue where T : IConvertible
{
    T mValue = start;

    [JsonProperty(Required = Required.DisallowNull)]
    public T value
    {
        get => mValue;
        set
        {
            mValue = value;
            Value = value.ToString(CultureInfo.InvariantCulture);
        }
    }
}

/// <summary>A value that is on or off.</summary>
public sealed class ZylBoolParamValue() : ZylSingleParamValue<bool>(false)
{
    public ZylBoolParamValue(bool value) : this() => this.value = value;
}

/// <summary>A whole number, often the number of an enumeration.</summary>
public sealed class ZylLongParamValue() : ZylSingleParamValue<long>(0)
{
    public ZylLongParamValue(long value) : this() => this.value = value;
}

/// <summary>A number with a fraction.</summary>
public sealed class ZylFloatParamValue() : ZylSingleParamValue<float>(0)
{
    public ZylFloatParamValue(float value) : this() => this.value = value;
}

/// <summary>A text.</summary>
public sealed class ZylStringParamValue() : ZylSingleParamValue<string>("")
{
    public ZylStringParamValue(string value) : this() => this.value = value;
}

/// <summary>Whole numbers in a row: module codes, exceptions, rules.</summary>
public sealed class ZylListParamValue : ZylParamValue
{
    [JsonProperty] public List<int> list = [];
}
