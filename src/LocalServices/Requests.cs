namespace Wheelhouse.Services;

static class Requests
{
    /// <summary>Empty when it is missing.</summary>
    public static string Header(this HttpRequestMessage request, string name) =>
        request.Headers.TryGetValues(name, out var values) ? string.Join(',', values) : "";
}
