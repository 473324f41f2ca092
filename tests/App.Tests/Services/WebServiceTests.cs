/*
 * Tests the pieces that web requests are built from: local time, service addresses, posted forms
 * and multipart bodies. Echo takes the place of the web and sends back what it received, so the
 * outcome text shows both the request and how its answer was judged. The addresses and times are
 * checked without any request.
 */
using System.Net;
using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Services;
using static Wheelhouse.Frame.ZylLanguageType;
using static Wheelhouse.Services.ZylServerURL;

namespace App.Tests.Services;

public sealed class WebServiceTests : FrameTest
{
    sealed class BerlinClock : TimeProvider
    {
        /// <summary>
        /// A fixed zone with summer time makes the expected hours the same on every machine.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
    }

    [Fact]
    public void A_time_is_right_in_summer_and_in_winter()
    {
        // Constructing the application is enough to bring the clock into use; the object itself
        // isn't needed.
        _ = new Application(new(new() { Fonts = Scene.Platform.Fonts, Clock = new BerlinClock() }), Folder);
        // Both numbers are noon in UTC, which is 13:00 in Berlin in January and 14:00 in July. A
        // fixed offset would fail one of them.
        Assert.Equal(new(2026, 1, 15, 13, 0, 0), ZylHelper.DateTimeFromUTCTime(1768478400));
        Assert.Equal(new(2026, 7, 15, 14, 0, 0), ZylHelper.DateTimeFromUTCTime(1784116800));
    }

    [Fact]
    public void Every_address_is_one_and_its_host_is_configuration()
    {
        File.WriteAllText(PathOf("configuration.json"), """{"Hosts":{"repair":"repair.example"}}""");
        Start();
        var addresses = ZylServerURLManager.defaultManager;
        foreach (var url in Enum.GetValues<ZylServerURL>())
        {
            // Some addresses depend on the language and some don't, so the plain one is asked for
            // when the first gives null. If both did, the Uri would throw.
            string? address = addresses.GetURLStringWithLanguage(url, en, debug: false) ?? addresses.GetURLString(url, debug: false);
            Assert.StartsWith("https://", new Uri(address!).AbsoluteUri);
            Assert.Null(addresses.GetURLStringWithLanguage(url, de, debug: false));
        }
        // The host comes from the configuration written above, and Chinese appears as "cn". Below,
        // Japanese gets the English page.
        Assert.Equal("https://repair.example/repair/index/?lang=cn", addresses.GetURLStringWithLanguage(AfterSaleFixSupport, zh, false));
        Assert.Equal("https://agreement.invalid/agreement/vyrmek/app-term-of-use-en.html",
            addresses.GetURLStringWithLanguage(UserCenterTermOfUse, ja, debug: true));
        Assert.Equal("https://account-debug.invalid/apis/apprest/v1/logout", addresses.GetURLString(UserCenterLogout, debug: true));
        Assert.Null(addresses.GetURLStringWithLanguage(CountryCode, en, debug: false));
        // Zero names no address, and the answer is null instead of an exception.
        Assert.Null(addresses.GetURLString(0, debug: false));
    }

    /// <summary>Replies with what it was sent; without a status, it can't be reached.</summary>
    sealed class Echo(int status) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            if (status == 0) throw new HttpRequestException("cut");
            string form = await request.Content!.ReadAsStringAsync(stop);
            // Single throws if the signature was sent twice, and GetValues throws if it is
            // missing, so a 200 also proves that there is exactly one.
            string sent = $"{request.Method} {request.Headers.GetValues("Signature").Single()} {form}";
            return new((HttpStatusCode)status) { Content = new StringContent(sent) };
        }
    }

    /// <summary>
    /// The first row expects %26 because an unescaped "&amp;" in the value would split it into two
    /// fields.
    /// </summary>
    [Theory]
    [InlineData(200, false, "None POST signed name=a%26b")]
    [InlineData(200, true, "RequestCanceled Service Canceled")]
    [InlineData(500, false, "ServerError Server Error.")]
    [InlineData(404, false, "HttpError HTTP 404")]
    [InlineData(0, false, "NetworkError cut")]
    public void A_posted_form_has_exactly_one_outcome(int status, bool stopped, string outcome)
    {
        Outside.Current.Web = new Echo(status);
        List<string> outcomes = [];
        var service = new ZylHttpService("https://form.invalid")
        {
            SendParams = { ["name"] = "a&b" },
            Signature = "signed",
            OnHttpCompleted = (_, error, text) => outcomes.Add($"{error} {text}"),
        };
        service.Start();
        // A second Start, and the Stop after the end, must not add an outcome: the list is
        // compared as a whole.
        service.Start();
        // Stops before a frame has run, so the cancellation is told although the web would have
        // answered 200.
        if (stopped) service.Stop();
        Headless.Run(3);
        service.Stop();
        Assert.Equal([outcome], outcomes);
    }

    [Fact]
    public void A_multipart_body_holds_its_fields_and_no_smuggled_one()
    {
        const string Line = "-----011000010111000001101001";
        static string Body(string name, string value) => ZylHttpHelper.CreateFormDataForParameters([new(name, value)]);
        Assert.Equal($"{Line}\r\nContent-Disposition:form-data; name=\"a\"\r\n\r\nb\r\n{Line}--\r\n", Body("a", "b"));
        // A quote would end the field's name early, and in the next case the value holds the
        // dividing line, which would begin another field. Both are refused and not escaped.
        Assert.Throws<ArgumentException>(() => Body("a\"", "b"));
        Assert.Throws<ArgumentException>(() => Body("a", $"b\r\n{Line}"));
    }
}
