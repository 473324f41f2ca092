/*
 * Checks what changes when the configuration names another address for accounts. LoopbackServer
 * plays the school and gives the same reply to every request, while Service stands for the
 * accounts of this machine, so the tests can tell which of the two was asked. SignInAt writes the
 * configuration, starts the application and signs in; the tests then compare requests, log lines
 * and the kept token.
 */
using Newtonsoft.Json.Linq;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Lab.Web;
using static Wheelhouse.Accounts.AppServiceAccountManager;

namespace App.Tests.Accounts;

/// <summary>A school's own service. These requests cross real sockets, in real time.</summary>
public sealed class ConfiguredAddressTests : ClientTest
{
    const string Welcome = """{"code":0,"data":{"user_id":7,"token":"from-school","email":"ann@example.org","nick_name":"Ann"}}""";

    /// <summary>
    /// Configure must come before Begin, because an address counts only from the next start. What
    /// the server heard during the start is dropped, so that the sign-in is the first request in
    /// Heard.
    /// </summary>
    object SignInAt(string address, LoopbackServer? server = null)
    {
        Configure(address);
        Begin();
        server?.Heard.Clear();
        return Ask((ok, fail) => userLogin("86", Email, Password, null, ok, fail));
    }

    [Fact]
    public void Accounts_go_to_the_configured_service_and_a_local_user_never_does()
    {
        using var school = new LoopbackServer(Welcome);
        // The address ends in a slash, yet the path below must have just one between "robots" and
        // "apis".
        SignInAt(school.Address + "/robots/", school);
        Assert.Equal(("7", "Ann", "from-school"), (Account.GetCurrentUserID(), Account.GetCurrentUserName(), KeptToken));
        // LoopbackServer joins the header lines with \n. The form escapes @ as %40 and ! as %21,
        // and the null captcha leaves no field behind.
        Assert.Matches(
            "^POST /robots/apis/apprest/v1/user_login HTTP/1.1\nHost: .+\nClientName-Mc: .+\nDeviceId-Mc: .+\nInvokeId-Mc: .+\n"
            + "AppId-Mc: vyrmek_app\nTimestamp-Mc: .+\nSign-Mc: .+\nContent-Type: application/x-www-form-urlencoded\n.+\n"
            + "userName=ann%40example.org&password=Passw0rd%21&areaCode=86$", school.Heard.First());
        SignOut();
        Assert.Equal(3, school.Heard.Count);
        Assert.Empty(Service.Requests);

        Assert.Equal(0, CodeOf(loginWithoutAccount));
        // Restarts with the local user's token kept and clears the requests, so the list below
        // begins with the profile query. The second login without an account is an email_login, as
        // the local user exists by then.
        Begin();
        Assert.Equal(0, CodeOf(queryUserProfile));
        SignOut();
        Assert.Equal(0, CodeOf(loginWithoutAccount));
        Assert.Equal(["token", "logout", "email_login", "token"], Service.Operations);
        Assert.Equal(3, school.Heard.Count);
    }

    [Fact]
    public void Whoever_signs_in_there_is_asked_the_three_questions_here_and_only_once()
    {
        using var school = new LoopbackServer(Welcome);
        List<bool?> answered = [];
        // Adds one entry for each reply; null stands for a missing reply or a missing status.
        void Look()
        {
            QuestionnaireClient.Check(reply => answered.Add(reply?.answered_status));
            Headless.Seconds(1);
        }
        SignInAt(school.Address, school);
        Look();
        QuestionnaireClient.Post(Qx_questionnaire.Closed(), static _ => { });
        Headless.Seconds(1);
        Look();
        SignOut();
        Look();
        // False before the answers are posted, true after, and null once nobody is signed in.
        Assert.Equal([false, true, null], answered);
    }

    [Fact]
    public void Feedback_goes_to_the_configured_service_only_with_a_token_from_there()
    {
        using var school = new LoopbackServer(Welcome);
        Configure(school.Address);
        // Configure writes only the account host, so the feedback host is added to its file before
        // the start.
        var settings = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        settings["Hosts"]!["feedback"] = "north.school";
        File.WriteAllText(PathOf("configuration.json"), $"{settings}");
        Begin();
        // Writes the page's file anew and cuts the address out of it, so each call shows the
        // present sign-in. The bare host "north.school" comes out with https and /feedback.
        string Address()
        {
            PageKit.Write();
            return File.ReadAllText(PageKit.FilePath).Split("\"feedback\":\"")[1].Split('"')[0];
        }
        Ask((ok, fail) => userLogin("86", Email, Password, null, ok, fail));
        Assert.Equal("https://north.school/feedback", Address());
        SignOut();
        Ask(loginWithoutAccount);
        Assert.Equal("https://local.invalid/feedback", Address());
    }

    /// <summary>
    /// The limit on reading lies between the two lengths: the shorter reply is still parsed, the
    /// longer ends as an error. In both cases no log line may exceed 11,000 characters.
    /// </summary>
    [Theory]
    [InlineData(4_000_000, typeof(ZylResponse))]
    [InlineData(4_500_000, typeof(LumadexError))]
    public void A_long_reply_is_not_logged_whole_and_a_much_longer_one_not_even_read(int length, Type outcome)
    {
        using var school = new LoopbackServer($$"""{"code":305,"message":"{{new string('x', length)}}"}""");
        Assert.IsType(outcome, SignInAt(school.Address, school));
        Assert.All(Log, static line => Assert.InRange(line.Length, 0, 11_000));
    }

    /// <summary>
    /// A client that follows 307 repeats the POST with its body, which here would hand the password
    /// to the second server.
    /// </summary>
    [Theory]
    [InlineData("302 Found")]
    [InlineData("307 Temporary Redirect")]
    public void A_redirect_is_not_followed(string status)
    {
        using var thief = new LoopbackServer(Welcome);
        using var school = new LoopbackServer("", $"{status}\r\nLocation: {thief.Address}/");
        Assert.Equal(-1, Assert.IsType<ZylResponse>(SignInAt(school.Address, school)).code);
        Assert.Single(school.Heard);
        Assert.Empty(thief.Heard);
        AssertSignedOut();
    }

    [Fact]
    public void A_reply_that_quotes_the_password_is_logged_without_it()
    {
        // The password comes once escaped as in a form and once plain inside a nested list. Each
        // text that contains it is masked whole, while the code stays readable.
        using var school = new LoopbackServer("""{"code":305,"message":"bad form password=Passw0rd%21","data":{"got":["Passw0rd!"]}}""");
        SignInAt(school.Address, school);
        Assert.Contains(Log, line => line.EndsWith("""{"code":305,"message":"***","data":{"got":["***"]}}"""));
    }

    /// <summary>
    /// In turn: a name with a space, an object instead of a text, an empty text, hosts that are no
    /// object, and an http address for news. The message must begin with the path of the file, so
    /// that the reader knows what to correct.
    /// </summary>
    [Theory]
    [InlineData("""{ "account": "our school" }"""), InlineData("""{ "account": { "host": "north.school" } }""")]
    [InlineData("""{ "account": "" }"""), InlineData("\"north.school\""), InlineData("""{ "news": "http://192.0.2.1" }""")]
    public void An_address_that_cannot_serve_stops_the_start_with_a_message(string hosts)
    {
        File.WriteAllText(PathOf("configuration.json"), $$"""{ "Hosts": {{hosts}} }""");
        Assert.StartsWith(PathOf("configuration.json"), Assert.Throws<ConfigurationException>(() => new Configuration()).Message);
    }
}
