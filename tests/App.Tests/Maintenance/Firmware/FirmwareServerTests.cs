/*
 * Runs the firmware download against a FirmwareService that answers over a loopback server.
 * Requests pass through the answer field, which starts as Serve; a test replaces it to spoil
 * chosen replies and hands the others on. StartWithServer writes token and configuration and
 * starts the application, and StartSignedIn starts it again on the same files and cache. The tests
 * then compare the upgrade state, the cache and the requests that the server has heard. The last
 * two speak to the downloader and to the service directly.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using App.Tests.Accounts;
using App.Tests.Frame;
using Engine;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Services;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace App.Tests.Maintenance;

/// <summary>The application with a configured server, which is our own service behind a real socket.</summary>
public sealed class FirmwareServerTests : FrameTest
{
    const string Key = "Kq7Zt2Vb9Xc4Lm1Np8Rs5Wd3Fg6Hj0Ya", Largest = "module_id=0100", Cache = "FirmwareUpgradeEncrypted";
    /// <summary>
    /// Bytes of the largest module that arrive before the connection breaks; the next request must
    /// therefore ask for bytes=300000-.
    /// </summary>
    const int Cut = 300_000;

    /// <summary>
    /// Has the same key as the configuration that StartWithServer writes; with another one it
    /// refuses the requests.
    /// </summary>
    readonly FirmwareService service = new(Key, "pz284");
    readonly LoopbackServer server;
    Func<string, Task<byte[]>> answer;

    public FirmwareServerTests()
    {
        answer = Serve;
        // The lambda reads the field at each request, so a test can change the answers while the
        // application is running.
        server = new(request => answer(request));
    }

    static FirmwareUpgradeState State => SystemManager.FindSystem<SystemFirmwareUpgrade>()!.State;

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Takes the second word of the header's line, so "Range: bytes=0-" gives "bytes=0-"; null if
    /// the request has no such header.
    /// </summary>
    static string? Header(string request, string name) =>
        request.Split('\n').FirstOrDefault(line => line.StartsWith(name + ": "))?.Split(' ')[1];

    string[] Heard(string part) => [.. server.Heard.Where(request => request.Contains(part))];

    /// <summary>
    /// Token and configuration have to be in place before the start, because the application is to
    /// find its server and its user there.
    /// </summary>
    void StartWithServer(float seconds = 4)
    {
        Outside.Current.Secrets.Write(AccountManager.UserTokenKey, "tok-123");
        Files.Replace(PathOf("configuration.json"), $$"""{ "FirmwareKey": "{{Key}}", "Hosts": { "firmware": "{{server.Address}}" } }""");
        StartSignedIn(seconds);
    }

    /// <summary>
    /// Alone it writes no token and no configuration: it relies on an earlier StartWithServer in
    /// the same test.
    /// </summary>
    void StartSignedIn(float seconds = 4)
    {
        Start(Wired.Whole);
        App.Service.Reply = (200, """{"code":0}""");
        Headless.Seconds(seconds);
    }

    /// <summary>
    /// Turns the raw request into a message for the service: the path is the second word, the form
    /// is the last line, and Range is the one header carried over. Content-Range goes back only if
    /// the service has set it.
    /// </summary>
    async Task<byte[]> Serve(string request)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, server.Address + request.Split(' ')[1])
        {
            Content = new StringContent(request.Split('\n')[^1]),
            Headers = { Range = Header(request, "Range") is { } range ? RangeHeaderValue.Parse(range) : null },
        };
        using var reply = await service.Answer(message, default);
        string head = $"{(int)reply.StatusCode} X" + (reply.Content.Headers.ContentRange is { } sent ? $"\r\nContent-Range: {sent}" : "");
        return LoopbackServer.Answer(head, await reply.Content.ReadAsByteArrayAsync());
    }

    static Task<byte[]> Page(string head, string text) => Task.FromResult(LoopbackServer.Answer(head, Encoding.UTF8.GetBytes(text)));

    [Theory]
    [InlineData("range"), InlineData("redirect"), InlineData("error"), InlineData("whole"), InlineData("refused"), InlineData("offset")]
    public void A_download_that_was_cut_goes_on_to_the_right_digest(string second)
    {
        int tries = 0;
        string redirected = "";
        // The first try loses 1,048,576 - 300,000 bytes at its end, which leaves the reply's head
        // and the first 300,000 bytes of the module. The second try answers as the case says:
        // "whole" hides the Range header, "refused" asks beyond the end, and "offset" sends bytes
        // from 5 instead of 300,000. "redirect" keeps the request so that /elsewhere can serve it.
        answer = async request => request.StartsWith("GET /elsewhere") ? await Serve(redirected)
            : !request.Contains(Largest) ? await Serve(request)
            : (++tries, second) switch
            {
                (1, _) => (await Serve(request))[..^(1_048_576 - Cut)],
                (2, "redirect") => await Page("302 Found\r\nLocation: /elsewhere", (redirected = request)[..0]),
                (2, "error") => await Page("500 Oops", "<html>Out of order</html>"),
                (2, "whole") => await Serve(request.Replace("Range:", "Ignored:")),
                (2, "refused") => await Serve(request.Replace($"={Cut}-", "=2000000-")),
                (2, "offset") => await Serve(request.Replace($"={Cut}-", "=5-")),
                _ => await Serve(request),
            };
        StartWithServer(5);

        Assert.Equal(WaitInstall, State);
        // An error page or a wrong offset adds nothing to the file, so the same range is asked for
        // again. A refused range starts over at 0. In the other cases the second reply completes
        // the module.
        string[] ranges =
            second switch { "error" or "offset" => ["0", $"{Cut}", $"{Cut}"], "refused" => ["0", $"{Cut}", "0"], _ => ["0", $"{Cut}"] };
        Assert.Equal(ranges.Select(from => $"bytes={from}-"), Heard(Largest).Select(request => Header(request, "Range")));
        // The address is asked for once per try. "refused" has three downloads but two addresses,
        // so starting over at 0 belongs to the second try.
        Assert.Equal(second is "error" or "offset" ? 3 : 2, Heard("/loadconfig/geturl").Length);
        Assert.Equal(9, Heard("product_id=pz284&signature=608f4a31d6ca837def7424c7356473f6&token=tok-123&account=&lan=").Length);
        Assert.Single(Heard("product_version=00.06.0200&signature=07ce836c65d56ed2a1fdb9938c7d6ab7&token=tok-123"));
        // The redirected request must keep its range, or the file would begin again in the middle.
        Assert.Equal(second == "redirect" ? [$"bytes={Cut}-"] : [], Heard("/elsewhere").Select(request => Header(request, "Range")));
        Assert.DoesNotContain(Heard("/elsewhere").Concat(Log), text => text.Contains("tok-123") || text.Contains(Key));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_module_that_never_comes_is_asked_for_ever_more_slowly_and_then_waits_for_a_click(bool isInTheWay)
    {
        // A folder at the module's own path: the download itself works, but the file cannot take
        // its place.
        string place = PathOf($"{Cache}/00.06.0200/module_0100_00.06.0200.bin");
        if (isInTheWay) Directory.CreateDirectory(place);
        else answer = request => request.Contains(Largest) ? Page("503 Busy", "") : Serve(request);
        // The pauses double, 1, 2, 4 and 8 seconds, so at 14 seconds the fifth try is still to
        // come. Six seconds later it has failed too.
        StartWithServer(14);
        Assert.Equal(Downloading, State);
        CommonEvents.OpenFirmwarePage();
        Headless.Seconds(6);
        Assert.Equal((HaveNewCfgDown, TextOf("firmware_upgrade_download_failed_desc")),
            (State, Assert.Single(Scene.All<ViewInfoShow>()).Message));
        if (!isInTheWay) Assert.Equal(5, Heard(Largest).Length);   // after 0, 1, 3, 7 and 15 seconds

        // The cause is removed first; the click then starts a new round without a restart.
        if (isInTheWay) Directory.Delete(place);
        else answer = Serve;
        EventMachine.SendEvent(FUEventID.Event_UIClickDown);
        Headless.Seconds(3);
        Assert.Equal(WaitInstall, State);
    }

    [Theory]
    [InlineData("getallfile", """[{"product_version":"../.."}]""")]
    [InlineData("getallfile", "<html>Sign in to this network</html>")]
    [InlineData("download", """x<zyl><d><f><r version=".."><m>a.bin</m></r></f></d></zyl>""")]
    [InlineData("download", """x<zyl><d><f><r version="00.06.0300"/></f></d></zyl>""")]
    public void A_bad_reply_changes_no_file_and_the_cache_still_installs(string path, string reply)
    {
        // Digests in the order of the file names, so that a changed, added or missing file shows.
        string[] Contents() => [.. Directory.GetFiles(PathOf(Cache), "*", SearchOption.AllDirectories).Order().Select(FilesHelper.md5file)];
        StartWithServer();
        string[] before = Contents();
        // The blank after the path is the one in the request line, so a longer path does not
        // match.
        answer = request => request.Contains($"/getfile/{path} ") ? Page("200 OK", reply) : Serve(request);
        StartSignedIn();
        Assert.Equal(before, Contents());
        Assert.Equal(WaitInstall, State);
    }

    [Fact]
    public void Another_release_takes_the_place_of_the_cached_one()
    {
        answer = request => request.Contains("getallfile") ? Page("200 OK", """[{"product_version":"00.06.0100"}]""") : Serve(request);
        StartWithServer();
        Assert.Equal(LastVersion, State);
        // The list first offered 00.06.0100, the robot's own version, and there was nothing to
        // install. With the real list back, one folder may be left.
        answer = Serve;
        StartSignedIn();
        Assert.Equal(["00.06.0200"], Directory.GetDirectories(PathOf(Cache)).Select(Path.GetFileName));
    }

    [Fact]
    public void A_stopped_download_reports_nothing_and_frees_its_path()
    {
        StartWithServer();
        var downloader = FirmwareDownlaodFile.Instance;
        var form = FirmwareForms.Current.Description("00.05.0400");
        string address = $"{server.Address}/getfile/download", path = PathOf("file");
        List<string> told = [];
        // Registered with the downloader and, on the next line, with the download itself: after
        // the stop neither may report.
        downloader.RegisteCompleteBack(told.Add);
        downloader.StartDownload(address, path, form)!.RegisteCompleteBack(told.Add);
        // A path that is being downloaded to is taken, and a second start gets null.
        Assert.Null(downloader.StartDownload(address, path, form));
        // Lets the work in the background run first, so that the stop comes between it and the
        // frames in which it would be reported.
        Scene.WaitForWork();
        downloader.StopDownload(path);
        Headless.Run(3);
        Assert.Equal((0, false), (told.Count, File.Exists(path)));
        downloader.StartDownload(address, path, form)!.RegisteCompleteBack(told.Add);
        Headless.Run(3);
        // Told once: the callback given to the downloader before the stop does not come back with
        // the new download.
        Assert.Equal([path], told);
    }

    [Fact]
    public async Task The_server_refuses_a_wrong_signature()
    {
        // Signed with another key but for the same product. The message goes straight to the
        // service, so its address is not contacted.
        using var request = FirmwareForms.Post("https://a.invalid/getfile/download",
            new FirmwareForms("other", "pz284", "", "").Description("00.06.0200"));
        Assert.Equal(HttpStatusCode.Forbidden, (await service.Answer(request, default)).StatusCode);
    }
}
