namespace Wheelhouse.Services;

static class Requests
{
    /// <summary>A header of the request; empty when it is missing.</summary>
    public static string Header(this HttpRequestMessage request, string name) =>
        request.Headers.TryGetValues(name, out var values) ? string.Join(',', values) : "";
}
