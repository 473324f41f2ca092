using System.Net;
using System.Web;

namespace Wheelhouse.Services;

/// <summary>Answers the online services on this machine, whatever their hosts are called: nothing leaves it.</summary>
/// <param name="country">Where this machine is, in two letters.</param>
/// <param name="newsId">Who may ask for news, and the key that proves it.</param>
public sealed class LocalServices(string country = "US", string newsId = "", string newsKey = "") : HttpMessageHandler
{
    readonly CloudControl cloudControl = new(newsId, newsKey);

    /// <summary>Without it, nobody can sign in.</summary>
    public AccountService? Accounts { get; init; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
        request.RequestUri?.AbsolutePath switch
        {
            "/api/v2/geocoder_service/geoip" => Json($$"""{ "result": { "country_code": "{{country}}" } }"""),
            "/api/cloudcontrol/config" => Json(cloudControl.Answer(request)),
            "/apis/apprest/v1/vcode" when Accounts is not null =>
                Png(Accounts.Captcha(HttpUtility.ParseQueryString(request.RequestUri.Query)["srandom"] ?? "")),
            { } path when path.StartsWith("/apis/apprest/") && Accounts is not null && request.Content is { } form =>
                Json(Accounts.Answer(request, await form.ReadAsStringAsync(stop))),
            _ => new(HttpStatusCode.NotFound),
        };

    static HttpResponseMessage Png(byte[] file) =>
        new() { Content = new ByteArrayContent(file) { Headers = { ContentType = new("image/png") } } };

    static HttpResponseMessage Json(string text) => new() { Content = new StringContent(text, mediaType: new("application/json")) };
}
