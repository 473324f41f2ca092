namespace Wheelhouse.Services;

/// <summary>One online service, answered on this machine.</summary>
public interface ILocalService
{
    /// <summary>The paths that it answers. One that ends with a slash stands for all below it.</summary>
    IEnumerable<string> Paths { get; }

    /// <summary>Called on any thread.</summary>
    Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop);
}
