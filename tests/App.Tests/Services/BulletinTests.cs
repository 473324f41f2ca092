/*
 * Tests how bulletins are fetched, checked, stored and marked as read, with the web and the
 * device's secrets supplied by the test. Begin starts the application and lets five seconds pass,
 * after which the manager's list can be read. Calling Begin again in the same test acts as a
 * restart: what was stored before is still there. Notice and Reply build the service's answers as
 * text, so that a test can damage them at will.
 */
using System.Net;
using System.Text;
using App.Tests.Bridge;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.News;
using Wheelhouse.Services;

namespace App.Tests.Services;

public sealed class BulletinTests : BridgeTest
{
    /// <summary>A web whose news come from the test.</summary>
    sealed class Web(Func<string> reply) : DelegatingHandler(new LocalServices(new CountryService("US")))
    {
        /// <summary>
        /// The country question still gets its real answer from the local services. For everything
        /// else reply is called anew at each request, so a test can change the answer while the
        /// application runs.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            request.RequestUri!.AbsolutePath.EndsWith("geoip") ? base.SendAsync(request, stop)
                : Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(reply()) });
    }

    static ZylBulletinManager Manager => ZylBulletinManager.DefaultManager;

    /// <summary>Starts the application anew, with a minute in which everything can arrive.</summary>
    void Begin(HttpMessageHandler? web, string key = "secret")
    {
        Start();
        Outside.Current.Device = Library;
        Outside.Current.Web = web;
        // Passing null for the web also means being offline, so such a start can only show what is
        // stored.
        Outside.Current.IsOnline = () => web is not null;
        // Both secrets must be known before the bridge and the managers are added, as those may
        // ask for them from then on.
        Know(ZylKeyChainIndex.ZylBulletinSecretID, "me");
        Know(ZylKeyChainIndex.ZylBulletinSignatureKey, key);
        Root.Add<ZylDeviceBridge>();
        Root.Add<ZylControllerManager>();
        Root.Add<ZylBulletinManager>();
        Headless.Seconds(5);
    }

    void Know(ZylKeyChainIndex index, string secret) =>
        Library.Known[new ZylBridgeEvent(ZylBridgeEventType.Security, (uint)index).GetCode()] = Encoding.UTF8.GetBytes(secret);

    /// <summary>A server that has the services below a path of its own.</summary>
    sealed class BelowPath(HttpMessageHandler services) : DelegatingHandler(services)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            // Removes the host's own path after the request was signed: /school/x arrives as /x.
            // NewsService then accepts the signature only if it was made without /school.
            request.RequestUri = new(request.RequestUri!.AbsoluteUri.Replace("/school/", "/"));
            return base.SendAsync(request, stop);
        }
    }

    [Fact]
    public void The_hosts_own_path_is_not_signed()
    {
        // The configuration has to be on the disk before Begin starts the application.
        File.WriteAllText(PathOf("configuration.json"), """{ "Hosts": { "news": "news.example/school" } }""");
        Begin(new BelowPath(new LocalServices(new CountryService("US"), new NewsService("me", "secret"))));
        Assert.NotEmpty(Manager.GetBulletins(ZylLanguageType.en));
    }

    [Fact]
    public void News_come_once_and_stay_read()
    {
        ExpectErrors("The signature is wrong");
        Begin(new LocalServices(new CountryService("US"), new NewsService("me", "secret")), key: "wrong");
        Assert.Empty(Manager.GetBulletins(ZylLanguageType.de));
        Assert.Contains("Error: [VTL][Bulletin]: Result Error: The signature is wrong", Log);

        // The right key after the wrong one: the refused attempt must not keep the news from
        // coming now.
        Begin(new LocalServices(new CountryService("US"), new NewsService("me", "secret")));
        var german = Assert.Single(Manager.GetBulletins(ZylLanguageType.de));
        Assert.Equal(("Willkommen an Bord", false), (german.Title, german.HasRead));
        List<ZylLanguageType> changed = [];
        Manager.OnBulltinUpdated += (language, _) => changed.Add(language);
        Manager.SetHasRead(german);
        Manager.SetHasRead(german);
        // Marking twice must tell each language once. A second round of events would make this
        // list twice as long.
        Assert.Equal(Enum.GetValues<ZylLanguageType>(), changed);

        // One restart without the web and one with it. The stored mark must survive both, and
        // fetching the same notice again must neither double it nor make it unread.
        foreach (var web in new[] { null, new LocalServices(new CountryService("US"), new NewsService("me", "secret")) })
        {
            Begin(web);
            foreach (var language in Enum.GetValues<ZylLanguageType>())
                Assert.True(Assert.Single(Manager.GetBulletins(language)).HasRead);
        }
    }

    /// <summary>Words for one language, quoted, as the service also sends them.</summary>
    static string Words(string title, string link = "") => $$"""{ "title": "{{title}}", "content": "…", "link": "{{link}}" }""";

    /// <summary>
    /// Times are in seconds since 1970. The default expiry is the start of the year 2100, so a
    /// notice is valid unless a test says otherwise.
    /// </summary>
    static string Notice(string id, long published, string languages, long expires = 4102444800) =>
        $$"""{ "guid": "{{id}}", "public_time": "{{published}}", "expired_time": "{{expires}}", {{languages}} }""";

    /// <summary>
    /// Numbers the notices by position, which is the number in messages such as Bulletin[4]. Each
    /// is put in as raw text, so it need not be a proper notice.
    /// </summary>
    static string Reply(params string[] notices) =>
        $$"""{ "result": { "code": 0 }, "data": { "Bulletin": { {{string.Join(",", notices.Select((one, i) => $"\"{i}\":{one}"))}} } } }""";

    [Fact]
    public void What_is_wrong_with_one_notice_spoils_no_other()
    {
        // Counting from 0, these are "untitled", whose German part has no title, the empty array
        // and the bare string.
        ExpectErrors("Bulletin[4] Parse Error", "Bulletin[5] Parse Error", "Bulletin[6] Parse Error");
        Begin(new Web(() => Reply(
            Notice("old", 1, $"\"en\": {Words("Old", "file:///etc/passwd")}"),
            Notice("new", 2, $"\"en\": {Words("New", "https://example.org/new")}, \"zh\": {Words("zh")}, \"cn\": {Words("cn")}"),
            Notice("new", 3, $"\"en\": {Words("New again")}"),
            Notice("over", 3, $"\"en\": {Words("Over")}", expires: 5),
            Notice("untitled", 4, $"\"en\": {Words("Half")}, \"de\": {{}}"),
            "[]", "\"rubbish\"")));
        // The later publication comes first. Of two notices with one id the first stays, "over"
        // expired long ago, "Half" falls with its German part, and the file link is emptied, which
        // leaves "Old " with its space.
        Assert.Equal(["New https://example.org/new", "Old "],
            Manager.GetBulletins(ZylLanguageType.en).Select(one => $"{one.Title} {one.Link}"));
        // Chinese words are taken from "cn", even though this notice has a "zh" entry too.
        Assert.Equal("cn", Assert.Single(Manager.GetBulletins(ZylLanguageType.zh)).Title);
        Assert.Equal(3, Log.Count(line => line.StartsWith("Error: [VTL][Bulletin]")));
    }

    [Fact]
    public void Damaged_news_on_the_disk_are_forgotten_and_no_date_is_beyond_showing()
    {
        ExpectErrors("ZylBulletin LoadFromCache");
        // Three kinds of damage: text that is no JSON, a language without a list, and a list with
        // an empty entry.
        foreach (string cache in new[] { "{", """{ "en": null }""", """{ "en": [null] }""" })
        {
            // Has to be written before Begin, because the manager loads its store as it starts;
            // with no web, nothing can replace it later.
            ZylPlayerPrefs.SetString("4e0ec5fe-ae7a-7acf14e36d80", cache);
            Begin(null);
            Assert.Empty(Manager.GetBulletins(ZylLanguageType.en));
            Assert.Single(Log, line => line.StartsWith("Error: ZylBulletin"));
        }
        Begin(new Web(() => Reply(Notice("in milliseconds", 1772409600000, $"\"en\": {Words("A")}"))));
        // Milliseconds read as seconds lie far beyond what DateTime can hold, so the year must
        // stop at 9999 rather than throw.
        Assert.Equal(9999, ZylHelper.DateTimeFromUTCTime(Manager.GetBulletins(ZylLanguageType.en)[0].PublicDate).Year);
    }

    [Theory]
    [InlineData("<html>")]
    [InlineData("[1]")]
    [InlineData("""{ "result": 0 }""")]
    [InlineData("""{ "result": { "code": 7, "message": "busy" }, "data": {} }""")]
    public void Rubbish_leaves_the_old_news_and_is_asked_again(string rubbish)
    {
        ExpectErrors("[VTL][Bulletin]");
        // The handlers below capture this variable and not its value, so assigning to it changes
        // what the running application gets.
        string reply = Reply(Notice("a", 1, $"\"en\": {Words("A")}"));
        Begin(new Web(() => reply));
        (string good, reply) = (reply, rubbish);
        bool online = true;
        Begin(new Web(() => reply));
        // Replaces the answer that Begin has set, so that the connection can be cut and restored
        // below.
        Outside.Current.IsOnline = () => online;
        Assert.Single(Manager.GetBulletins(ZylLanguageType.en));
        // One error in five seconds: while the connection stays up, a bad answer is not asked for
        // over and over.
        Assert.Single(Log, line => line.StartsWith("Error: [VTL][Bulletin]"));

        // Only the title in capitals changes; the id "a" stays, so this is a new version of the
        // same notice and must replace it.
        reply = good.Replace("\"A\"", "\"B\"");
        // The connection must be seen as lost before it returns, as it is the return that makes
        // the manager ask again.
        online = false;
        Headless.Seconds(2);
        online = true;
        Headless.Seconds(2);
        Assert.Equal("B", Assert.Single(Manager.GetBulletins(ZylLanguageType.en)).Title);
    }
}
