using System.Globalization;
using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Services;

/// <summary>Keeps what users write to us as files in the data folder, without their tokens.</summary>
/// <param name="checksTokens">False where users sign in at another account service, whose tokens mean nothing here.</param>
public sealed class FeedbackService(AccountService accounts, bool checksTokens) : ILocalService
{
    readonly Lock gate = new();

    public IEnumerable<string> Paths => ["/feedback"];

    public async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop)
    {
        try
        {
            var feedback = JObject.Parse(request.Content is { } body ? await body.ReadAsStringAsync(stop) : "");
            if (checksTokens && accounts.UserOf($"{feedback["token"]}") is null) return new(HttpStatusCode.Unauthorized);
            feedback.Remove("token");
            return Replies.Json(JsonConvert.SerializeObject(new { file = Keep(feedback.ToString()) }));
        }
        catch (JsonException) { return new(HttpStatusCode.BadRequest); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return new(HttpStatusCode.InternalServerError);
        }
    }

    /// <returns>The file's path within the data folder.</returns>
    string Keep(string text)
    {
        var settings = accounts.Settings;
        string day = settings.Clock.GetLocalNow().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        lock (gate)
        {
            string file = Enumerable.Range(1, int.MaxValue).Select(number => $"Feedback/{day}-{number}.json")
                .First(name => !File.Exists(Path.Combine(settings.Folder, name)));
            settings.Replace(Path.Combine(settings.Folder, file), text);
            return file;
        }
    }
}
