using System.Buffers;
using System.Net;

namespace Wheelhouse.Services;

/// <summary>A request whose reply flows into a stream, however long it is. See <see cref="ZylHttpService.Stream"/>.</summary>
public sealed class ZylHttpTransfer
{
    const int MostRedirects = 5, BufferBytes = 1 << 18;

    readonly CancellationTokenSource stop = new();
    long received;

    /// <summary>The bytes of the reply that have been written so far.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>Breaks it off; it then ends with an error.</summary>
    public void Stop() => stop.Cancel();

    internal async Task<HttpStatusCode> Run(
        HttpClient client, HttpRequestMessage request, float seconds, Func<HttpResponseMessage, Stream?> open)
    {
        using var time = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        time.CancelAfter(TimeSpan.FromSeconds(seconds));
        using var reply = await Follow(client, request, time.Token);
        using var target = open(reply);
        if (target is not null) await Copy(await reply.Content.ReadAsStreamAsync(time.Token), target, time.Token);
        return reply.StatusCode;
    }

    /// <summary>A redirect is followed with the range alone, so that no token travels to a place that nobody configured.</summary>
    static async Task<HttpResponseMessage> Follow(HttpClient client, HttpRequestMessage request, CancellationToken stop)
    {
        for (int redirects = 0; ; redirects++)
        {
            var reply = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop);
            bool leadsOn = (int)reply.StatusCode is 301 or 302 or 303 or 307 or 308 && redirects < MostRedirects;
            if (!leadsOn || reply.Headers.Location is not { } location) return reply;
            reply.Dispose();
            request = new(HttpMethod.Get, new Uri(request.RequestUri!, location)) { Headers = { Range = request.Headers.Range } };
        }
    }

    async Task Copy(Stream source, Stream target, CancellationToken stop)
    {
        byte[] buffer = ArrayPool<byte>.Shared.Rent(BufferBytes);
        try
        {
            while (await source.ReadAsync(buffer, stop) is > 0 and var count)
            {
                target.Write(buffer, 0, count);
                Interlocked.Add(ref received, count);
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }
}
