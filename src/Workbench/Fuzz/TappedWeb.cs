using System.Collections.Concurrent;

namespace Wheelhouse.Workbench;

/// <summary>Records and replaces the replies of the local services. They get every request, so none leaves the machine.</summary>
/// <param name="fail">Told of a service's exception, which the application would take for a network error.</param>
public sealed class TappedWeb(Action<string> fail) : HttpMessageHandler
{
    HttpMessageInvoker services = null!;

    /// <summary>The last reply, by the path that was asked.</summary>
    public ConcurrentDictionary<string, byte[]> Recorded { get; } = [];

    /// <summary>What is answered in place of the service's reply, by path.</summary>
    public ConcurrentDictionary<string, byte[]> Replaced { get; } = [];

    /// <summary>Raised beside the main thread whenever a replaced reply goes out.</summary>
    public event Action? Answered;

    public TappedWeb Before(HttpMessageHandler local)
    {
        services = new(local);
        return this;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        string path = request.RequestUri!.AbsolutePath;
        if (Replaced.TryGetValue(path, out byte[]? body))
        {
            Answered?.Invoke();
            return new() { Content = new ByteArrayContent(body) };
        }
        try
        {
            var reply = await services.SendAsync(request, stop);
            if (reply.Content is ByteArrayContent whole) Recorded[path] = await whole.ReadAsByteArrayAsync(stop);
            return reply;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            fail(error.ToString());
            throw;
        }
    }
}
