using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>What a page sends: an address such as "control://getLang?cb_id=f". The path names the message.</summary>
public readonly partial record struct VirtualWebMessage
{
    const string AfterScheme = "://";

    public VirtualWebMessage(string address)
    {
        RawMessage = address;
        if (address.Split(AfterScheme, 2) is not [var scheme, var rest])
        {
            Debuger.Log($"lab: bad url scheme, can't be parsed: {address}");
            return;
        }
        string[] parts = rest.Split('?', 2);
        Scheme = scheme;
        Path = parts[0];
        foreach (string argument in parts is [_, var query] ? query.Split('&') : [])
            if (argument.Split('=', 2) is [var key, var value]) Args[WebUtility.UrlDecode(key)] = WebUtility.UrlDecode(value);
    }

    public string RawMessage { get; }
    public string? Scheme { get; }
    public string? Path { get; }
    public Dictionary<string, string> Args { get; } = [];

    /// <summary>The text of an argument; null for one that is absent.</summary>
    public string? this[string name] => Args.GetValueOrDefault(name);

    /// <summary>The page's function that wants the reply.</summary>
    public string? ReplyFunction => Function("cb_id");

    /// <summary>The page's function that wants the values of a channel.</summary>
    public string? PushFunction => Function("evt");

    /// <summary>A whole number; null for an argument that is absent or none.</summary>
    public int? Number(string name) => int.TryParse(this[name], CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>A number; 0 for an argument that is absent or none.</summary>
    public float Fraction(string name) =>
        float.TryParse(this[name], CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : 0;

    /// <summary>
    /// The name of one of the page's functions. It goes into a script, so anything but a dotted identifier counts as absent.
    /// </summary>
    string? Function(string argument) => this[argument] is { } name && DottedIdentifier().IsMatch(name) ? name : null;

    [GeneratedRegex(@"\A[A-Za-z_$][A-Za-z0-9_$]*(\.[A-Za-z_$][A-Za-z0-9_$]*)*\z")]
    private static partial Regex DottedIdentifier();
}
