namespace Wheelhouse.Services;

/// <summary>Leads each web request to the services on this machine, unless it has a real address: then over the network.</summary>
public sealed class WebSwitch(HttpMessageHandler local) : HttpMessageHandler
{
    /// <summary>
    /// The ending of the hosts that are answered inside this program. It is reserved for names that no network ever knows,
    /// so a request that went out by mistake would reach nobody.
    /// </summary>
    const string Nowhere = ".invalid";

    readonly Lazy<HttpMessageInvoker> network = new(() => Network(useProxy: true)), loopback = new(() => Network(useProxy: false));
    readonly HttpMessageInvoker here = new(local);

    /// <summary>The address of the services on this machine, whatever is configured.</summary>
    public const string ThisMachine = $"https://local{Nowhere}";

    /// <summary>Whether an address is answered without any network.</summary>
    public static bool StaysHere(Uri address) => address.IsLoopback || IsNowhere(address);

    /// <summary>Whether it is answered by the services inside this program.</summary>
    public static bool IsNowhere(Uri address) => address.Host.EndsWith(Nowhere, StringComparison.Ordinal);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        var way = request.RequestUri! switch
        {
            var address when IsNowhere(address) => here,
            { IsLoopback: true } => loopback.Value,
            { Scheme: "https" } => network.Value,
            var address => throw new HttpRequestException($"{address.Host} is asked over https only"),
        };
        return way.SendAsync(request, stop);
    }

    /// <summary>Follows no redirect, which would take passwords and tokens to a place that nobody configured.</summary>
    static HttpMessageInvoker Network(bool useProxy) =>
        new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false, UseProxy = useProxy });
}
