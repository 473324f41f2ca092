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
        var value = new ZylParamValue("before") { IsValid = true };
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
}
