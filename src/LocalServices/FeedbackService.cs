using System.Globalization;
using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Services;

/// <summary>Keeps what users write to us as files in the data folder, without their tokens.</summary>
/// <param name="replace">Writes a file whole.</param>
public sealed class FeedbackService(string folder, TimeProvider clock, Func<string, bool> refusesToken, Action<string, string> replace)
    : ILocalService
{
    readonly Lock gate = new();

    public IEnumerable<string> Paths => ["/feedback"];

    public async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop)
    {
        try
        {
            var feedback = JObject.Parse(request.Content is { } body ? await body.ReadAsStringAsync(stop) : "");
            if (refusesToken($"{feedback["token"]}")) return new(HttpStatusCode.Unauthorized);
            feedback.Remove("token");
            return Replies.Json(JsonConvert.SerializeObject(new { file = Keep(feedback.ToString()) }));
        }
        catch (JsonException) { return new(HttpStatusCode.BadRequest); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return new(HttpStatusCode.InternalServerError); }
    }

    /// <returns>The file's path within the data folder.</returns>
    string Keep(string text)
    {
        string day = clock.GetLocalNow().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        lock (gate)
        {
            string file = Enumerable.Range(1, int.MaxValue).Select(number => $"Feedback/{day}-{number}.json")
                .First(name => !File.Exists(Path.Combine(folder, name)));
            replace(Path.Combine(folder, file), text);
            return file;
        }
    }
}
