using System.Net;

namespace Wheelhouse.Services;

/// <summary>Answers the online services on this machine, whatever their hosts are called: nothing leaves it.</summary>
/// <param name="country">Where this machine is, in two letters.</param>
/// <param name="newsId">Who may ask for news, and the key that proves it.</param>
public sealed class LocalServices(string country = "US", string newsId = "", string newsKey = "") : HttpMessageHandler
{
    readonly CloudControl cloudControl = new(newsId, newsKey);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
        Task.FromResult(request.RequestUri?.AbsolutePath switch
        {
            "/api/v2/geocoder_service/geoip" => Json($$"""{ "result": { "country_code": "{{country}}" } }"""),
            "/api/cloudcontrol/config" => Json(cloudControl.Answer(request)),
            _ => new(HttpStatusCode.NotFound),
        });

    static HttpResponseMessage Json(string text) => new() { Content = new StringContent(text, mediaType: new("application/json")) };
}
