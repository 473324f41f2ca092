/*
 * Fixes how a value kept as text reads as a switch, a whole number or a fraction, and which text
 * and JSON the typed values give. Text that can't be read gives false or 0 and never throws.
 */
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public class ParamValueTests
{
    [Theory]
    [InlineData("true", true, 1, 1)]
    [InlineData(" FALSE ", false, 0, 0)]
    [InlineData("42", true, 42, 42)]
    [InlineData("-3", false, -3, -3)]
    [InlineData("1.5", false, 0, 1.5)]
    [InlineData("2e3", false, 0, 2000)]
    [InlineData("4294967297", true, 4294967297, 4294967296f)]
    [InlineData("abc", false, 0, 0)]
    [InlineData("", false, 0, 0)]
    public void A_text_reads_as_switch_and_number(string text, bool on, long whole, float number)
    {
        // A number is on when it is a whole one above zero, so "-3" and "1.5" are off. IntValue
        // keeps the low 32 bits: 4294967297 is 2^32 + 1 and becomes 1.
        var value = new ZylParamValue(text);
        Assert.Equal(text, value.ToString());
        Assert.Equal((on, whole, (int)whole, number), (value.BoolValue, value.LongValue, value.IntValue, value.FloatValue));
    }

    /// <summary>
    /// Text and JSON differ on purpose in places: a float of 1 is "1" but 1.0 in JSON, and NaN is
    /// quoted because JSON has no number for it.
    /// </summary>
    public static TheoryData<ZylParamValue, string, string> Singles => new()
    {
        { new ZylParamValue("text"), "text", "{}" },
        { new ZylBoolParamValue(true), "True", """{"value":true}""" },
        { new ZylLongParamValue(42), "42", """{"value":42}""" },
        { new ZylFloatParamValue(1), "1", """{"value":1.0}""" },
        { new ZylFloatParamValue(-2.5f), "-2.5", """{"value":-2.5}""" },
        { new ZylFloatParamValue(float.NaN), "NaN", """{"value":"NaN"}""" },
        { new ZylStringParamValue("a \"b\" ü"), "a \"b\" ü", """{"value":"a \"b\" ü"}""" },
        { new ZylStringParamValue(), "", """{"value":""}""" },
        { new ZylListParamValue(), "", """{"list":[]}""" },
        { new ZylListParamValue { list = [3, 5, 8] }, "", """{"list":[3,5,8]}""" },
    };

    [Theory, MemberData(nameof(Singles))]
    public void Single_values_have_a_text_and_a_JSON_form(ZylParamValue value, string text, string json)
    {
        Assert.Equal(text, value.StringValue);
        Assert.Equal(json, value.Encode());
    }
}
