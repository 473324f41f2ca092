/*
 * Rebuilds the signature from the path and four headers, and sends the embedded news only if it
 * matches. A refusal has HTTP status 200 as well; the code in the body tells them apart.
 */
using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Services;

/// <summary>Serves the news, in answer to signed requests.</summary>
public sealed class NewsService(string id, string key) : ILocalService
{
    /// <summary>
    /// The order is part of the signature: moving a name changes the signed text.
    /// </summary>
    static readonly string[] signed = ["X-Wk-Nonce", "X-Wk-SecretId", "X-Wk-Signature-Method", "X-Wk-Timestamp"];

    public IEnumerable<string> Paths => ["/api/cloudcontrol/config"];

    public Task<HttpResponseMessage> Answer(HttpRequestMessage question, CancellationToken stop) =>
        Task.FromResult(Replies.Json(Reply(question)));

    string Reply(HttpRequestMessage question) => IsSigned(question)
        ? $$"""{ "result": { "code": 0 }, "data": { "Bulletin": {{News()}} } }"""
        : """{ "result": { "code": 1, "message": "The signature is wrong" } }""";

    bool IsSigned(HttpRequestMessage question)
    {
        // A missing header still adds its name, as in "&X-Wk-Nonce=".
        string text = question.RequestUri!.AbsolutePath + string.Concat(signed.Select(name => $"&{name}={question.Header(name)}"));
        byte[] signature = HMACSHA256.HashData(Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(text));
        return question.Header("X-Wk-SecretId") == id && question.Header("X-Wk-Sign") == Convert.ToBase64String(signature);
    }

    static string News()
    {
        // The text goes into the reply as it stands, so it must be valid JSON.
        using var reader = new StreamReader(typeof(NewsService).Assembly.GetManifestResourceStream("News.json")!);
        return reader.ReadToEnd();
    }
}
