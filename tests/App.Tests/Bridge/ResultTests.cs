/*
 * Checks how the JSON text of a reply becomes a ZylResult with key, sequence number, error code
 * and typed value. Most tests go through Read, which also collects what the constructor writes to
 * the log. Good replies must leave the log empty, and bad ones must give the same description in
 * the result and in the log, without throwing. Reply builds the usual text and also serves the
 * other tests.
 */
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public class ResultTests
{
    /// <summary>
    /// Some replies below write these numbers in decimal, as JSON knows no hexadecimal: 83886081 is
    /// 0x05000001.
    /// </summary>
    const uint Connection = 0x05000001, Attitude = 0x0400000E, Photo = 0x01000003, ARParameters = 0x06000003;

    static ZylResult Read(string? reply, out string log)
    {
        // A lambda can't capture an out parameter, so the lines gather in a local variable first.
        string line = "";
        var result = new ZylResult(reply, written => line += written);
        log = line;
        return result;
    }

    /// <summary>
    /// The value goes in as it is, so a text must bring its own quotes, and a spoilt value gives a
    /// spoilt reply.
    /// </summary>
    internal static string Reply(uint key, string value, long error = 0) =>
        $$"""{"Tag":7,"Key":{{key}},"Error":{{error}},"Value":{{value}}}""";

    [Theory]
    [InlineData(Connection, """{"value":true}""", "True")]
    [InlineData(Connection, """{"Value":true,"more":[1,{}]}""", "True")]        // another case, and members that nobody knows
    [InlineData(Connection, "\"{\\\"value\\\":true}\"", "True")]               // the JSON as a text
    [InlineData(Connection, "{}", "")]
    [InlineData(Connection, "\"\"", "")]
    [InlineData(Connection, "null", "")]
    [InlineData(Photo, "\"2026-12-18T10:00:00Z\"", "2026-12-18T10:00:00Z")]    // a key without a class: any text
    [InlineData(Photo, "1.5", "1.5")]
    [InlineData(Photo, """{ "a": [1] }""", """{"a":[1]}""")]
    public void A_reply_gives_the_key_the_number_and_the_value(uint key, string value, string text)
    {
        var result = Read(Reply(key, value), out string log);
        Assert.True(result.Succeeded, log);
        Assert.Equal((key, 7u), (ZylKeyHelper.GetKeyValueByKey(result.Key), result.SequenceNumber));
        Assert.Equal((text, ""), (result.Value.StringValue, log));
        // The key's entry decides the class, even when the value is empty: {} for the connection
        // succeeds with an empty text. A key without a class gets a plain ZylParamValue.
        Assert.Equal(ZylKeyHelper.GetKeyProperty(result.Key)!.DataType ?? typeof(ZylParamValue), result.Value.GetType());
    }

    [Theory]
    [InlineData("""{"pitch":1.5,"roll":2,"yaw":-3E-05,"yawOpposite":4,"pitchSpeed":5,"rollSpeed":6,"yawSpeed":-7.25}""")]
    [InlineData("""{ "yaw": 3, "Pitch": "1.5", "roll": null }""")]
    [InlineData("""{"yaw":3,"more":{"pitch":9,"roll":9}}""")]
    [InlineData("""{"yaw":3},"more":{"pitch":9}""")]
    [InlineData("""{"yaw":3,"pitch":up}""")]
    [InlineData("{}")]
    public void A_pushed_attitude_reads_like_one_that_was_asked_for(string value)
    {
        string answer = Reply(Attitude, value);
        // The two texts differ only in the tag, where 0 marks a pushed value. The sequence number
        // therefore stays out of the comparison, and a spoilt value must fail alike in both.
        var (asked, pushed) = (Read(answer, out _), Read(answer.Replace("\"Tag\":7", "\"Tag\":0"), out _));
        Assert.Equal((asked.Key, asked.ErrorCode, asked.Value?.Encode()), (pushed.Key, pushed.ErrorCode, pushed.Value?.Encode()));
    }

    [Fact]
    public void Members_may_come_in_any_order()
    {
        // The value comes before the key here, so its class isn't known yet when the value is met.
        // The members that are missing, such as roll, stay 0.
        var result = Read($$"""{"Value":{"pitch":12.5,"yaw":-30},"new":{"a":1},"Error":0,"Key":{{Attitude}},"Tag":9}""", out _);
        var attitude = Assert.IsType<ZylGimbalAttitudeParamValue>(result.Value);
        Assert.Equal((9u, 12.5f, -30f, 0f), (result.SequenceNumber, attitude.pitch, attitude.yaw, attitude.roll));
        Assert.Equal(-5, Read($$"""{"Value":{"pitch":12.5},"Key":{{Attitude}},"Tag":9,"Error":-5}""", out _).ErrorCode);
    }

    [Fact]
    public void Lists_that_are_missing_stay_as_a_new_record_has_them()
    {
        // Some classes begin with null and others with an empty list, so code that uses them must
        // know which. An explicit null for skillStatus also ends as the empty list.
        Assert.Null(((ZylGameBuffsParamValue)Read(Reply(0x05000023, "{}"), out _).Value!).Buffs);
        Assert.Null(((ZylScratchStateParamValue)Read(Reply(0x0500001B, """{"state":2}"""), out _).Value!).variables);
        Assert.Empty(((ZylSkillStatusParamValue)Read(Reply(0x05000024, """{"skillStatus":null}"""), out _).Value!).skillStatus);
        Assert.Empty(((ZylVisionRunningStatusParamValue)Read(Reply(0x06000008, "{}"), out _).Value!).Rects);
    }

    /// <summary>
    /// Each row holds the reply, then the expected key, number, error code and beginning of the
    /// description. What was read before a mistake is kept: without its last brace a reply still
    /// gives its key and 7, but a tag of "x" loses both. An error code in the reply goes before
    /// faults of the value, so -5 with a value of 5, or with none, stays -5 and doesn't become -1.
    /// </summary>
    public static TheoryData<string?, ZylKeys, uint, long, string> Failures => new()
    {
        { null, ZylKeys.ZylKeyNone, 0, -1, "数据为空!" },
        { "", ZylKeys.ZylKeyNone, 0, -1, "数据为空!" },
        { "no JSON", ZylKeys.ZylKeyNone, 0, -1, "JSON数据解析错误！" },
        { "[1]", ZylKeys.ZylKeyNone, 0, -1, "JSON数据解析错误！" },
        { "{}", ZylKeys.ZylKeyNone, 0, -1, "JSON数据解析错误！" },
        { Reply(Connection, "{}")[..^1], ZylKeys.ZylVyrmekSystemConnection, 7, -1, "JSON数据解析错误！" },
        { Reply(Connection, "{}").Replace("Value", "value"), ZylKeys.ZylVyrmekSystemConnection, 7, -1, "JSON数据解析错误！" },
        { $$"""{"Tag":"x","Key":{{Connection}},"Error":0,"Value":""}""", ZylKeys.ZylKeyNone, 0, -1, "JSON数据解析错误！" },
        { Reply(Connection, """{"value":true}""", -5), ZylKeys.ZylVyrmekSystemConnection, 7, -5, "命令执行超时或错误：-5" },
        { """{"Tag":7,"Key":83886081,"Error":-5}""", ZylKeys.ZylVyrmekSystemConnection, 7, -5, "命令执行超时或错误：-5" },
        { """{"Tag":7,"Key":83886081,"Value":5,"Error":-5}""", ZylKeys.ZylVyrmekSystemConnection, 7, -5, "命令执行超时或错误：-5" },
        { Reply(0x13000001, "{}"), ZylKeys.ZylKeyNone, 7, -1, "Key(ZylKeyNone)属性未定义！" },
        { Reply(ARParameters, "{}"), ZylKeys.ZylVisionARParameters, 7, -1, "Key(ZylVisionARParameters)不是ZylParamValue的子类！" },
        { Reply(Connection, "5"), ZylKeys.ZylVyrmekSystemConnection, 7, -1, "Key(ZylVyrmekSystemConnection)创建对象失败！" },
        { Reply(0x08000004, """{"value":null}"""), ZylKeys.ZylWiFiLinkSSID, 7, -1, "Key(ZylWiFiLinkSSID)创建对象失败！Type:Wheelhouse." },
        { Reply(0x05000023, """{"Buffs":[null]}"""), ZylKeys.ZylVyrmekSystemBuffs, 7, -1, "Key(ZylVyrmekSystemBuffs)创建对象失败！" },
        { Reply(0x0B000003, "{}"), ZylKeys.ZylPerceptionMarkerResult, 7, -1, "Key(ZylPerceptionMarkerResult)创建对象失败！" },
    };

    [Theory, MemberData(nameof(Failures))]
    public void What_is_wrong_with_a_reply_ends_in_the_result_and_the_log(string? reply, ZylKeys key, uint number, long code, string why)
    {
        var result = Read(reply, out string log);
        Assert.Equal((key, number, code), (result.Key, result.SequenceNumber, result.ErrorCode));
        Assert.False(result.Succeeded);
        Assert.Null(result.Value);
        // Only the beginning is compared, because details such as the name of the class may
        // follow.
        Assert.StartsWith(why, result.ErrorDesc);
        Assert.StartsWith($"Error: {result.ErrorDesc}  Data:", log);
        // With a known key the log ends with the whole reply. A null reply has no key, so it never
        // gets here.
        if (key != ZylKeys.ZylKeyNone) Assert.EndsWith(reply!, log);
    }

    /// <summary>
    /// The key 134217733 is 0x08000005. The cases fail in different ways: an error code, a bare
    /// number as the value, a text that breaks off, and a reply without any key, where the key
    /// can't tell that there is something to hide.
    /// </summary>
    [Theory]
    [InlineData("""{"Tag":7,"Key":134217733,"Error":3,"Value":{"value":"12345678"}}""")]
    [InlineData("""{"Tag":7,"Key":134217733,"Error":0,"Value":12345678}""")]
    [InlineData("""{"Tag":7,"Key":134217733,"Error":0,"Value":{"value":"12345678""")]
    [InlineData("""{"Value":{"value":"12345678"},"Tag":7""")]
    public void A_password_never_reaches_the_log(string reply)
    {
        var result = Read(reply, out string log);
        Assert.False(result.Succeeded);
        // The log must still show the beginning of the data, so leaving the reply out altogether
        // won't do.
        Assert.Contains("Data:{", log);
        // Looking for the first four digits also finds a password that was only partly hidden, in
        // the log or in the description.
        Assert.DoesNotContain("1234", log + result.ErrorDesc);
    }
}
