using System.Net;

namespace Wheelhouse.Services;

/// <summary>Answers the online services on this machine, whatever their hosts are called: nothing leaves it.</summary>
public sealed class LocalServices : HttpMessageHandler
{
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
        Task.FromResult(request.RequestUri?.AbsolutePath switch
        {
            "/api/v2/geocoder_service/geoip" => Json("""{"result":{"country_code":"US"}}"""),
            _ => new(HttpStatusCode.NotFound),
        });

    static HttpResponseMessage Json(string text) => new() { Content = new StringContent(text, mediaType: new("application/json")) };
}
