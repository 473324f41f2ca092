/*
 * Checks the boundary between pages and the program: which messages are answered, how values are
 * written into scripts, where booked values go, and which addresses may load or read the token.
 * Most tests send a message and compare the scripts that follow; the tests of PageScripts call it
 * directly, without a page. Tables of cases run in sequence on one page, so a case can depend on
 * what an earlier one has changed.
 */
using Newtonsoft.Json.Linq;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using Wheelhouse.Workbench;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Lab;

/// <summary>What every page may ask for, and what it must not get.</summary>
public sealed class ProtocolTests : LabTest
{
    [Fact]
    public void Messages_get_their_replies_and_nothing_else_gets_into_a_script()
    {
        // Fixes the two stored values that the replies below contain: languageID 1 for English,
        // and the guide's type 1.
        Languages.SetCurrentLanguageType(ZylLanguageType.en);
        StatisticManager.Set(StatisticType.ResetNoviceGuide, 1);
        Open();
        // Bypasses Send, which would strip "jsbridge." and the semicolon, to check one script
        // whole. As no frame runs, it also shows that the reply comes at once.
        Page.Host.OnMessage("control://getLang?cb_id=f");
        Assert.Equal(["""jsbridge.f(JSON.parse('{"error":{"code":0},"data":{"languageID":1}}'));"""], Page.Scripts);

        (string Message, string[] Replies)[] cases =
        [
            ("getLang", []),
            ("getLang?cb_id=f);alert(1", []),
            ("getLang?cb_id=f%0A", []),
            ("Control://getLang?cb_id=f", []),
            ("getlang?cb_id=f", []),
            ("playAudio?cb_id=g&junk&id=124&cb_id=f", [Ack]),
            ("playAudio?cb_id=f&id=abc", [Ack]),
            ("playAudio?cb_id=f", []),
            ("bookBattery?cb_id=f&evt=a(1),b", []),
            ("resetNoviceGuide", []),
            ("resetNoviceGuide?cb_id=a.b", ["""a.b(JSON.parse('{"error":{"code":0},"data":{"type":1}}'))"""]),
            ("resetNoviceGuide?cb_id=f", ["""f(JSON.parse('{"error":{"code":0},"data":{"type":0}}'))"""]),
            ("setProgramType?cb_id=f", [Error(1), Error(2)]),
            ("runBlock?cb_id=f&pythonCode=&scratchDescription=&guid=", [Error(1)]),
            ("saveDsp?cb_id=f&pythonCode=&scratchDescription=&guid=&codeType=x", [Error(1)]),
            ($"saveDsp?{Draft("pass", "unknown")}", [Error(2)]),
            ("goMenu?cb_id=f&pythonCode=&scratchDescription=&guid=unknown", [Ack]),
            ("loadGuideXml?cb_id=f&guideName=a", []),
            ("getSystemInfo?cb_id=f", []),
        ];
        // The message is put in front of its replies so that a failure names its case. Order
        // matters for resetNoviceGuide: the call without a usable reply leaves the 1 alone, the
        // next one reads it and resets it, and the last reads 0. Of a repeated parameter the last
        // one counts, so cb_id=g&...&cb_id=f answers f, while a name with a bracket or line break
        // is never called.
        foreach (var (message, replies) in cases) Assert.Equal([message, .. replies], Send(message).Prepend(message));
        foreach (string id in (string[])["1", "2", "3", "4", "5"]) Send($"playAudio?id={id}");   // an unknown sound would be reported
    }

    [Theory]
    [InlineData("""a\"b\n%7B""", """ "a\"b\n%7B" """)]
    [InlineData("\");alert(1)//", """ "\");alert(1)//" """)]
    [InlineData("a\\", """ "a\\" """)]
    [InlineData("\\u12\n", """ "\\u12\n" """)]
    public void A_guide_is_escaped_unless_it_already_fits_between_quotes(string guide, string argument) =>
        Assert.Equal($"jsbridge.loadWorkspace({argument.Trim()})", PageScripts.LoadWorkspace(guide));

    /// <summary>
    /// The script reads the text first as a string in single quotes and then as JSON. So \" from
    /// the JSON becomes \\" in the script, and the apostrophe, which JSON leaves alone, gets a
    /// backslash of its own.
    /// </summary>
    [Fact]
    public void Json_in_a_text_survives_being_read_twice() =>
        Assert.Equal("""jsbridge.f(JSON.parse('{"pz":"it\'s \\"a\\"\\n"}'));""",
            PageScripts.CallParsed("f", new TokenParam("it's \"a\"\n")));

    [Fact]
    public void Booked_values_go_to_the_first_function_until_the_channel_is_closed()
    {
        Open();
        // Booking gives the acknowledgement and then the present value, whose number is cut off
        // here because it depends on the link.
        Assert.Equal([Ack, "q("], Send("bookWifiSignal?cb_id=f&evt=q").Select(script => script == Ack ? script : script[..2]));
        // Must have no effect while q is booked; the values pushed next still go to q.
        Send("bookWifiSignal?evt=other");
        // The values lie at the edges of the steps. They fit a whole division by 20 plus 1, so 19
        // gives 1, 20 gives 2 and 100 gives 6, with 0 kept apart as 0.
        foreach (int quality in (int[])[0, 19, 20, 99, 100]) Push(ZylAirLinkSignalQuality, $"{quality}");
        Assert.Equal(["q(0)", "q(1)", "q(2)", "q(5)", "q(6)"], Scripts());
        Send("closeWifiSignal");
        Push(ZylAirLinkSignalQuality, "50");
        Assert.Empty(Scripts());
        // After the channel was closed, the function that was turned down before can be booked,
        // and gets the present value.
        Assert.StartsWith("other(", Send("bookWifiSignal?evt=other").Single());

        Send("bookGamepad?evt=g");
        Push(ZylVyrmekGamePadBatteryPercent, "60");
        // An empty gamepad battery is told as -1, not as 0.
        Push(ZylVyrmekGamePadBatteryPercent, "0");
        Assert.Equal(["g(60)", "g(-1)"], Scripts().Where(script => script.StartsWith("g(")));

        Assert.Equal("c(1)", Send("bookConnectStatus?evt=c").Distinct().Single());
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Contains("c(0)", Scripts());
    }

    [Fact]
    public void Usage_reports_are_passed_on_and_damaged_ones_dropped()
    {
        Open();
        List<string> events = [];
        EventMachine.Register(CommonEventID.Event_AnalyticEventWithDict,
            (string id, Dictionary<string, string> values) => events.Add($"{id} {string.Join(' ', values)}"));
        Send("logEvent?eventId=a&label=x=y+z");
        // A list gives one event for each of its entries, and the single value "t" is repeated in
        // both. In the first message above, only the first equals sign separates name and value,
        // and the plus is read as a blank.
        Send("""logEventWithList?eventId=b&dictionary={"k":["1","2"],"type":"t"}""");
        // The text looks like a date, which a JSON reader may turn into one and write differently;
        // it has to arrive letter by letter.
        Send("""logEventWithDictionary?eventId=c&dictionary={"k":"2026-01-02T03:04:05Z"}""");
        Send("""logEventWithDictionary?eventId=d&dictionary={"k":[1]}""");
        Send("logEventWithDictionary?eventId=e&dictionary=[");
        // Nothing appears for d, whose value is a list where a text belongs, nor for e, which is
        // not complete JSON.
        Assert.Equal(["a [label, x=y z]", "b [type, t] [k, 1]", "b [type, t] [k, 2]", "c [k, 2026-01-02T03:04:05Z]"], events);
    }

    [Fact]
    public void Only_our_own_pages_load_and_only_those_on_a_safe_way_get_the_token()
    {
        // The configuration is changed while the app is stopped, so that the next start reads the
        // new hosts.
        App.Stop();
        var settings = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        settings["Hosts"] = JObject.Parse("""{"pages-experience":"pages.example/lab","pages-development":"http://localhost:9"}""");
        File.WriteAllText(PathOf("configuration.json"), $"{settings}");
        StartLinked();
        Open();
        (string Address, bool Loads, bool HasToken)[] cases =
        [
            (Page.Address, true, true),
            ("https://pages.example/lab/workbench.html#/guide", true, true),
            ("http://localhost:9/workbench.html", true, false),
            ("https://pages.example/laboratory/workbench.html", false, false),
            ("https://pages.example/lab/../other.html", false, false),
            ("https://pages.example.evil.org/lab/workbench.html", false, false),
            ($"file://{Folder}/visual_programming/..%2FInbox/page.html", false, false),
            ($"file://{Folder}/configuration.json", false, false),
        ];
        // The refused addresses each come close to an allowed one: a longer folder name, a way up
        // by "..", the same escaped, a longer host name, and a file beside the pages' folder.
        // Plain http on the own computer may load but gets null in place of the token.
        foreach (var (address, loads, hasToken) in cases)
        {
            Page.Address = address;
            string reply = Send("getPassport?cb_id=f").Single();
            Assert.Equal((address, loads, hasToken ? """f({"pz":"kept"})""" : """f({"pz":null})"""),
                (address, Page.Setup.MayLoad(new(address)), reply));
        }
        // The token went into scripts just now, so this shows that logging the scripts leaves it
        // out.
        Assert.DoesNotContain(Log, line => line.Contains("\"kept\""));
    }

    [Fact]
    public void The_feedback_page_gets_the_token_and_its_service_keeps_the_text_without_it()
    {
        App.IsReturningUser = false;
        // Without a stored token and as a new user, the app has to obtain one after the start; the
        // page must then get that one.
        Outside.Current.Secrets.Write(AccountManager.UserTokenKey, "");
        Start(Wired.Whole);
        var hub = LabPages.OpenWithHub(Headless);
        hub.LoadWebPageWithType(WebPageType.FeedbackPage, 0, 0, 0, 0, hub.Node);
        Page = Pages.Single();
        Headless.Seconds(0.4f);
        string token = AccountManager.Instance.GetCurrentToken()!;
        Assert.Equal([$"loadFeedBack('{token}')"], Scripts());
        Assert.Contains("\"firmwareVersion\":\"00.", Send("getSystemInfo?cb_id=f").Single());

        // A token that does not match is answered with 401 and stores nothing, so three posts
        // leave only two files.
        Assert.Equal([401, 200, 200], ((string[])["stale", token, token]).Select(Post));
        string[] files = Directory.GetFiles(PathOf("Feedback"));
        Assert.Equal(2, files.Length);
        Assert.All(files.Select(File.ReadAllText), text => Assert.True(text.Contains("Hello") && !text.Contains(token)));
        Assert.DoesNotContain(Log, line => line.Contains(token));

        // Writes the token into the body as the page would, lets a frame pass and then waits for
        // the answer. The status is returned as a number, so that it compares with 401 and 200.
        int Post(string with)
        {
            var request = new HttpRequestMessage(HttpMethod.Post, Configuration.Current.Address("feedback") + "/feedback")
            {
                Content = new StringContent($$"""{"token":"{{with}}","text":"Hello"}"""),
            };
            var work = Wheelhouse.Services.ZylHttpService.Send(request, 30, _ => { });
            Headless.Run();
            return (int)work.Result.Status;
        }
    }
}
