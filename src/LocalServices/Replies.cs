/*
 * Builds replies with status 200, the default of HttpResponseMessage. JSON text is sent as given,
 * without being parsed.
 */
namespace Wheelhouse.Services;

/// <summary>Successful replies with a body.</summary>
static class Replies
{
    public static HttpResponseMessage Json(string text) => new() { Content = new StringContent(text, mediaType: new("application/json")) };

    public static HttpResponseMessage Png(byte[] file) =>
        new() { Content = new ByteArrayContent(file) { Headers = { ContentType = new("image/png") } } };
}
