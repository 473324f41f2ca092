/*
 * Checks the signature of requests, the AES cipher, the reading of replies and the encoding of
 * parameters by calling each directly, with no page or service involved. Signature and cipher are
 * held against fixed results, so a change that still agrees with itself but not with the other
 * side is noticed. Failures of the cipher are looked for in the log that the base class collects.
 */
using App.Tests.Frame;
using Wheelhouse.Accounts;
using Wheelhouse.Services;

namespace App.Tests.Accounts;

/// <summary>Signature, cipher and replies, against values that the other side has, too.</summary>
public sealed class ProtocolTests : FrameTest
{
    /// <summary>
    /// The key has 40 characters, more than the cipher takes, so its use there also tests the
    /// cutting: "0123456789abcdef" is what counts. The vector has exactly 16.
    /// </summary>
    const string Key = "0123456789abcdefghijKLMNOPQRSTUVWXYZ!@#$", Vector = "ABCDEFGHIJKLMNOP";

    /// <summary>
    /// Time and invocation id are fixed to make the result repeatable. The client name is built by
    /// the real method, so a change in its form breaks the signature too.
    /// </summary>
    [Fact]
    public void The_signature_is_the_known_one() => Assert.Equal("mpGoFMMS8OR9wKMSFa0CgvGLFgU=", RequestSignature.Sign(
        new Dictionary<string, string>
        {
            ["ClientName-Mc"] = RequestSignature.GetClientNameMC("Android OS 9 / API-28", "1.2.3"),
            ["DeviceId-Mc"] = "dev-0001",
            ["InvokeId-Mc"] = "00000000-1111-2222-3333-444444444444",
            ["AppId-Mc"] = "vyrmek_app",
            ["Timestamp-Mc"] = "1700000000",
        }, Key));

    /// <summary>
    /// The name is the system without blanks, its version and the program's version, joined by
    /// hyphens: "Mac OS X 10.15.7" gives MacOSX, 10.15.7 and 2.0. A version that is not found
    /// leaves its place empty, hence the double hyphen. A system of no known kind gets a fixed
    /// name, in which the given 2.0 does not appear.
    /// </summary>
    [Theory]
    [InlineData("Windows 10 (10.0.19045) 64bit", "Windows10-10.0.19045-2.0")]
    [InlineData("windows 10  (10.0.0)", "windows10--2.0")]
    [InlineData("Mac OS X 10.15.7", "MacOSX-10.15.7-2.0")]
    [InlineData("macOS 15.1", "macOS15.1--2.0")]
    [InlineData("Debian GNU/Linux 13", "IOS-11.2-1.1")]
    public void Every_system_has_a_client_name(string system, string name) =>
        Assert.Equal(name, RequestSignature.GetClientNameMC(system, "2.0"));

    [Fact]
    public void Keys_are_cut_or_filled_to_sixteen_bytes_and_texts_come_back()
    {
        static string Hex(string key) => AESCrypt.encryptAES("Passw0rd!", key, Vector, toHexCode: true);
        Assert.Equal("FB3E07746D391039B6E1334E9C8969CB", Hex(Key));
        // Five letters and eleven zero bytes make sixteen, the same key as the short one after
        // filling.
        Assert.Equal(Hex("short" + new string('\0', 11)), Hex("short"));
        Assert.Equal(Hex("0123456789abcdeä"), Hex("0123456789abcdeö"));   // cut between the two bytes of the last letter
        Assert.Equal("Passw0rd!", AESCrypt.decryptAES(Hex(Key).ToLowerInvariant(), Key, Vector, fromHexCode: true));
        // The edges of the block size: no bytes, exactly sixteen, and letters of several bytes.
        foreach (string text in new[] { "", "sixteen letters!", "机器人 🤖" })
            Assert.Equal(text, AESCrypt.decryptAES(AESCrypt.encryptAES(text, Key, Vector, false), Key, Vector, false));
    }

    /// <summary>
    /// In turn a wrong key, a vector of five letters, an odd number of hex digits and a text that
    /// is not Base64. None may throw; the caller gets an empty text.
    /// </summary>
    [Theory]
    [InlineData("FB3E07746D391039B6E1334E9C8969CB", "another key", Vector, true)]
    [InlineData("FB3E07746D391039B6E1334E9C8969CB", Key, "short", true)]
    [InlineData("FB3E07746D391039B6E1334E9C8969CB0", Key, Vector, true)]
    [InlineData("not Base64!", Key, Vector, false)]
    public void What_cannot_be_deciphered_is_empty_and_logged(string text, string key, string vector, bool hex)
    {
        ExpectErrors("AESDecrypt Failed");
        Assert.Equal("", AESCrypt.decryptAES(text, key, vector, hex));
        Assert.StartsWith("Error: AESDecrypt Failed : ", Assert.Single(Log));
    }

    /// <summary>
    /// "status" goes before "code" and "msg" before "message", but an unreadable status falls back
    /// on the code, as with 305. A member is looked up in "data", and beside it only if that is
    /// absent or null: with "text" as data, "a" is not found. Text that looks like a date stays as
    /// it was sent. What is no JSON object gives -1.
    /// </summary>
    [Theory]
    [InlineData("""{"status":504,"msg":"late","a":"whole"}""", 504, "late", "whole", null)]
    [InlineData("""{"code":"0","data":{"a":true}}""", 0, null, "True", """{"a":true}""")]
    [InlineData("""{"code":0,"data":null,"a":"2020-01-02T03:04:05Z"}""", 0, null, "2020-01-02T03:04:05Z", null)]
    [InlineData("""{"status":2,"msg":"new","code":1,"message":"old","data":"text","a":1}""", 2, "new", null, "text")]
    [InlineData("""{"code":305,"status":"bad"}""", 305, null, null, null)]
    [InlineData("""[{"code":0}]""", -1, null, null, null)]
    [InlineData("""{"code":0,"data":{""", -1, null, null, null)]
    [InlineData("", -1, null, null, null)]
    public void Replies_are_read_whatever_their_form(string text, int code, string? message, string? member, string? dataStr)
    {
        var reply = new ZylResponse(text);
        Assert.Equal((code, message, member, dataStr), (reply.code, reply.message, reply["a"], reply.dataStr));
    }

    [Fact]
    public async Task No_value_breaks_out_of_its_field()
    {
        // Unescaped, the value of "z" would end at its "&" and bring in a second "a". The
        // parameters keep the order in which they were added.
        var request = new ZylRequest("post", "https://a.invalid/b", ZylServerURL.UserCenterLogin)
        {
            parameters = new() { ["z"] = "1&a=+ä", ["a"] = "" },
        };
        Assert.Equal("z=1%26a%3D%2B%C3%A4&a=", await request.ToMessage()!.Content!.ReadAsStringAsync());
        Assert.Equal("?z=1%26a%3D%2B%C3%A4&a=", (request with { method = "GET" }).ToMessage()!.RequestUri!.Query);
        Assert.Null((request with { method = "DELETE" }).ToMessage());
    }
}
