using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Services;

/// <summary>Keeps each user's answers to the three questions in a file. A record of closing the card counts as an answer.</summary>
/// <param name="accounts">Tells users by their tokens.</param>
/// <param name="signedIn">Names the user whose token comes from another account service, and means nothing to this one.</param>
public sealed class QuestionsService(AccountService accounts, Func<string?> signedIn) : ILocalService
{
    readonly Lock gate = new();
    readonly string path = Path.Combine(accounts.Settings.Folder, "answers.json");

    public IEnumerable<string> Paths => ["/api/research"];

    public async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop)
    {
        bool posts = request.Method == HttpMethod.Post;
        var record = posts && request.Content is { } body
            ? Parse(await body.ReadAsStringAsync(stop))?["qx_questionnaire"] as JObject : null;
        if ((accounts.UserOf(request.Header("Token")) ?? signedIn()) is not { } user) return new(HttpStatusCode.Unauthorized);
        if (posts && record is null) return new(HttpStatusCode.BadRequest);
        lock (gate)
        {
            var records = (File.Exists(path) ? Parse(File.ReadAllText(path)) : null) ?? [];
            if (posts)
            {
                records[user] = record;
                accounts.Settings.Replace(path, records.ToString());
            }
            return Replies.Json(JsonConvert.SerializeObject(new { research = new { answered_status = records.ContainsKey(user) } }));
        }
    }

    static JObject? Parse(string text)
    {
        try { return JObject.Parse(text); }
        catch (JsonException) { return null; }
    }
}
