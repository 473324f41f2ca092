namespace Wheelhouse.Services;

/// <summary>Tells where this machine is.</summary>
/// <param name="country">In two letters.</param>
public sealed class CountryService(string country) : ILocalService
{
    public IEnumerable<string> Paths => ["/api/v2/geocoder_service/geoip"];

    public Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop) =>
        Task.FromResult(Replies.Json($$"""{ "result": { "country_code": "{{country}}" } }"""));
}
