namespace Wheelhouse.Accounts;

/// <summary>A request as <see cref="LumadexManager"/> takes it.</summary>
/// <param name="requireLogin">For callers to note; the service decides that by the token.</param>
public sealed record ZylLumadexRequestObject(ZylRequest request, bool requireLogin = false)
{
    public ZylLumadexRequestObject() : this(new ZylRequest("", "", default)) { }

    /// <param name="error">Ignored: wrapping a request can't fail.</param>
    public static ZylLumadexRequestObject requestWithMethod(ZylRequest request, Error? error) => new(request);

    /// <summary>Makes a request to an address outside the table of services.</summary>
    public static ZylLumadexRequestObject requestWithMethod(string method, string address, OrderedDictionary<string, string> parameters) =>
        new(new ZylRequest(method, address, default) { parameters = parameters });
}
