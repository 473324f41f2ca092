/*
 * Checks how parameter values fill themselves from JSON text, well formed or spoilt. The cases go
 * to a plain value, to a whole reply read through ZylResult, and to a marker that is decoded
 * twice, so that the second decoding shows what a mistake leaves behind.
 */
using App.Tests.Frame;
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public sealed class DecodeTests : FrameTest
{
    [Theory]
    [InlineData("""{"value":5}""", "5", true)]
    [InlineData("""{"value":1.5}""", "1.5", true)]
    [InlineData("""{"value":true}""", "True", true)]
    [InlineData("""{"value":"2026-01-02T03:04:05Z"}""", "2026-01-02T03:04:05Z", true)]
    [InlineData("""{"value":[5]}""", "before", false)]
    [InlineData("""{"other":5}""", "before", false)]
    [InlineData("5", "before", false)]
    [InlineData("{", "before", false)]
    [InlineData("", "", true)]
    public void A_value_takes_its_text_from_JSON_or_says_that_it_could_not(string json, string text, bool valid)
    {
        // Starting from "before" and true makes both outcomes visible: {"value":[5]} keeps the
        // text and only turns IsValid to false.
        var value = new ZylParamValue("before") { IsValid = true };
        // Decode returns true even for "{", so a caller learns of the failure from IsValid alone.
        Assert.True(value.Decode(json));
        Assert.Equal((text, valid), (value.Value, value.IsValid));
    }

    [Fact]
    public void A_reply_may_spell_the_member_like_the_text_form()
    {
        uint key = ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylCameraPhotoSize);
        var result = new ZylResult(ResultTests.Reply(key, """{"Value":7}"""), Assert.Fail);
        Assert.Equal(7, Assert.IsType<ZylLongParamValue>(result.Value).value);
    }

    [Theory]
    [InlineData("q_z", """ "q_z":0.75 """, true, 12, 0.5f, 0.75f)]
    [InlineData("q_z", """ "other":1 """, false, 12, 0.5f, 9)]
    [InlineData("t_z", """ "t_z":{} """, false, 12, 9, 9)]
    [InlineData("marker_id", """ "marker_id":"x" """, false, 9, 9, 9)]
    [InlineData("marker_id", """ "marker_id":99999999999 """, false, 9, 9, 9)]
    public void A_marker_keeps_what_stood_before_the_mistake(string member, string instead, bool whole, int id, float x, float z)
    {
        string[] names = "timestamp health marker_id x1 y1 x2 y2 x3 y3 x4 y4 t_x t_y t_z q_w q_x q_y q_z".Split(' ');
        string Marker(Func<string, string> write) => $"{{{string.Join(',', names.Select(write))}}}";
        // Every member starts as 9, and the second text brings 12, or 0.5 for t_x. A spoilt
        // marker_id leaves 9 from there on, while health is already 12. A spoilt t_z also leaves
        // t_x at 9, so the point changes as a whole or not at all.
        var marker = new ZylPerceptionMarkerResultParamValue(Marker(name => $"\"{name}\":9"));
        if (!whole) ExpectErrors("parase error");

        Assert.Equal(whole, marker.Decode(Marker(name => name == member ? instead : $"\"{name}\":{(name == "t_x" ? "0.5" : "12")}")));
        Assert.Equal((12, id, x, z), (marker.health, marker.markerId, marker.tPoint.x, marker.qElement.z));
    }
}
