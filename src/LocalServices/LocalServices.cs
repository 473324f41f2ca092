using System.Net;

namespace Wheelhouse.Services;

/// <summary>Answers the online services on this machine, whatever their hosts are called: nothing leaves it.</summary>
public sealed class LocalServices(params ILocalService[] services) : HttpMessageHandler
{
    public T Get<T>() where T : ILocalService => services.OfType<T>().Single();

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
        Array.Find(services, service => service.Paths.Any(path => Covers(path, request.RequestUri!.AbsolutePath)))?.Answer(request, stop)
        ?? Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));

    static bool Covers(string path, string asked) => path.EndsWith('/') ? asked.StartsWith(path, StringComparison.Ordinal) : asked == path;
}
