using System.Net;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>A request to the account service. Headers and parameters go out in their order.</summary>
/// <param name="url">Names the operation in the log.</param>
public sealed record ZylRequest(string method, string URLString, ZylServerURL url)
{
    public OrderedDictionary<string, string> headers { get; init; } = [];
    public OrderedDictionary<string, string> parameters { get; init; } = [];

    /// <summary>Whether a text holds this request's password or token, plain or as it was sent.</summary>
    public bool IsGivenAwayBy(string text) => parameters.Any(one => one is { Key: "password" or "token", Value: not "" and var secret }
        && (text.Contains(secret) || WebUtility.UrlDecode(text).Contains(secret)));

    /// <summary>The request as it is sent; null for a method other than GET, POST and PUT.</summary>
    public HttpRequestMessage? ToMessage()
    {
        string query = string.Join('&', parameters.Select(one => $"{Uri.EscapeDataString(one.Key)}={Uri.EscapeDataString(one.Value)}"));
        var message = method.ToUpperInvariant() switch
        {
            "GET" => new HttpRequestMessage(HttpMethod.Get, query == "" ? URLString : $"{URLString}?{query}"),
            "POST" or "PUT" => new(HttpMethod.Parse(method), URLString) { Content = new FormUrlEncodedContent(parameters) },
            _ => null,
        };
        foreach (var (name, value) in headers) message?.Headers.Add(name, value);
        return message;
    }
}
