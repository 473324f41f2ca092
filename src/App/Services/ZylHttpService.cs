using System.Net;
using System.Text;
using Engine;

namespace Wheelhouse.Services;

/// <summary>Sends all web requests, through one client. An instance is one form that is posted to one address.</summary>
public sealed partial class ZylHttpService
{
    /// <summary>As long as a shared program may be; other replies are shorter. Reading a much longer one would stop the program.</summary>
    const int MostBytes = 4 << 20;

    sealed class Shared
    {
        public HttpClient? Client { get; } =
            Outside.Current.Web is { } web ? new(web) { MaxResponseContentBufferSize = MostBytes } : null;

        /// <summary>How many instances there have been.</summary>
        public int Count { get; set; }
    }

    /// <summary>
    /// Sends a request beside the main thread; what follows runs there. The work has an error when no whole reply came in time,
    /// or one that is too long, but none for a reply that tells of one.
    /// </summary>
    public static Work<ZylHttpReply> Send(HttpRequestMessage request, float seconds, Action<Work<ZylHttpReply>>? done = null)
    {
        var client = Application.Current.Part<Shared>().Client;
        return Application.Current.Scene.WorkAsync(async () =>
        {
            if (client is null) throw new HttpRequestException("There is no web here");
            using var time = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            using var reply = await client.SendAsync(request, time.Token);
            return new ZylHttpReply(reply.StatusCode, await reply.Content.ReadAsByteArrayAsync(time.Token));
        }, done);
    }

    /// <summary>Sends a request whose reply is a file, which is never held in memory. This alone follows redirects.</summary>
    /// <param name="open">Beside the main thread: given the reply's headers, the stream for its body, or null to leave it.</param>
    public static ZylHttpTransfer Stream(
        HttpRequestMessage request, float seconds, Func<HttpResponseMessage, Stream?> open, Action<Work<HttpStatusCode>> done)
    {
        var (client, transfer) = (Application.Current.Part<Shared>().Client, new ZylHttpTransfer());
        Application.Current.Scene.WorkAsync(
            () => transfer.Run(client ?? throw new HttpRequestException("There is no web here"), request, seconds, open), done);
        return transfer;
    }
}

/// <summary>What a web service replied.</summary>
public sealed record ZylHttpReply(HttpStatusCode Status, byte[] Bytes)
{
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public bool Succeeded => (int)Status is >= 200 and < 300;
}
