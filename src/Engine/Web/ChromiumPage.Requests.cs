/*
 * Answers the requests that the browser pauses for this page, so that their bytes come from the
 * program. OnEvent calls OnRequest, which picks one way: abort, the markup left by Load, a local
 * file that the browser reads itself, or Fetch through the setup's handler. Each way ends in one
 * Fetch command with the request's id, because a paused request waits until it is answered.
 */
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>The browser itself never goes to the network: the program's own client answers for it.</summary>
sealed partial class ChromiumPage
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(20);

    /// <summary>
    /// The first two catch http and https for all resource types; the third catches documents of
    /// any scheme, so a file: page goes through OnRequest too.
    /// </summary>
    static readonly object[] interceptedRequests =
        [new { urlPattern = "http://*" }, new { urlPattern = "https://*" }, new { resourceType = "Document" }];

    sealed record Reply(int Status, List<(string Name, string Value)> Headers, byte[] Body);

    /// <summary>Markup that answers the next request for a document.</summary>
    string? givenDocument;

    void OnRequest(JsonElement paused)
    {
        string? requestId = paused.Text("requestId");
        var request = paused.GetProperty("request");
        bool isDocument = paused.Text("resourceType") == "Document";
        // MayLoad is asked for documents only, and before givenDocument is looked at, so given
        // markup also needs an address that may load.
        if (!Uri.TryCreate(request.Text("url"), UriKind.Absolute, out var address) || isDocument && !setup.MayLoad(address))
        {
            Abort();
        }
        else if (isDocument && givenDocument is { } html)
        {
            // Used up here, so a later reload is answered from its address.
            givenDocument = null;
            Fulfill(new(200, [("Content-Type", "text/html; charset=utf-8")], Encoding.UTF8.GetBytes(html)));
        }
        else if (address.IsFile && File.Exists(address.LocalPath))
        {
            Send("Fetch.continueRequest", new { requestId });
        }
        else if (address.IsFile || setup.Web is not { } web)
        {
            Abort();
        }
        else
        {
            host.Scene.WorkAsync(() => Fetch(web, address, request), work =>
            {
                // Only an exception, such as the timeout, aborts; a 404 is a reply and reaches the
                // page with its status.
                if (work.Error is null) Fulfill(work.Result);
                else Abort();
            });
        }

        // An aborted navigation leaves the page as it is; any other failure would show the browser's error page
        void Abort() => Send("Fetch.failRequest", new { requestId, errorReason = "Aborted" });

        void Fulfill(Reply reply) => Send("Fetch.fulfillRequest", new
        {
            requestId,
            responseCode = reply.Status,
            responseHeaders = reply.Headers.Select(header => new { name = header.Name, value = header.Value }),
            body = reply.Body,
        });
    }

    static async Task<Reply> Fetch(HttpMessageHandler web, Uri address, JsonElement asked)
    {
        using var request = new HttpRequestMessage(new(asked.Text("method") ?? "GET"), address);
        if (asked.Member("postDataEntries") is { } parts)
        {
            request.Content =
                new ByteArrayContent([.. parts.EnumerateArray().SelectMany(part => part.Member("bytes")?.GetBytesFromBase64() ?? [])]);
        }
        foreach (var header in asked.GetProperty("headers").EnumerateObject())
        {
            // Headers such as Content-Type are refused here and belong to the content; without a
            // body they are dropped.
            if (!request.Headers.TryAddWithoutValidation(header.Name, header.Value.GetString()))
                request.Content?.Headers.TryAddWithoutValidation(header.Name, header.Value.GetString());
        }

        // The handler must outlive the client, as later requests go through the same one.
        using var client = new HttpClient(web, disposeHandler: false) { Timeout = timeout };
        using var response = await client.SendAsync(request);
        const string allowOrigin = "Access-Control-Allow-Origin";   // a page from a file has no origin that a service could name
        // Without this, a service's own value and the star would be joined by a comma, which a
        // browser rejects.
        response.Headers.Remove(allowOrigin);
        response.Headers.Add(allowOrigin, "*");
        var headers = response.Headers.Concat(response.Content.Headers).Select(header => (header.Key, string.Join(", ", header.Value)));
        return new((int)response.StatusCode, [.. headers], await response.Content.ReadAsByteArrayAsync());
    }
}
