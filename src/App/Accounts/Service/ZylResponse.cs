using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>A reply of the account service. Whatever is no JSON object has the code -1.</summary>
public sealed class ZylResponse
{
    readonly JObject? whole;

    /// <summary>The service's result: 0 is success; for others see <see cref="LoginAndRegisterErrorCode"/>.</summary>
    public int code { get; } = -1;

    /// <summary>The service's own words, not meant for users.</summary>
    public string? message { get; }

    /// <summary>The member "data" if it is an object; the whole reply if there is no such member.</summary>
    public JObject? data { get; }

    /// <summary>The member "data" as text.</summary>
    public string? dataStr { get; }

    // Some operations call the same things so.
    public int status => code;
    public string? msg => message;

    /// <summary>What the code means, for the user.</summary>
    public string ErrorMsg => LumadexManager.ErrorCodeToMessage(code) is { Length: > 0 } text ? text : message ?? "";

    /// <summary>A member of the data as text; null when it is missing.</summary>
    public string? this[string member] => Text(data?[member]);

    public ZylResponse(string? text)
    {
        whole = JsonText.ParseOrNull(text ?? "") as JObject;
        if (whole is null) return;
        code = Number(whole["status"]) ?? Number(whole["code"]) ?? -1;
        message = Text(whole["msg"]) ?? Text(whole["message"]);
        dataStr = Text(whole["data"]);
        data = dataStr is null ? whole : whole["data"] as JObject;
    }

    public bool Is(LoginAndRegisterErrorCode error) => code == (int)error;

    /// <summary>
    /// The reply for the log: without tokens, without what quotes a secret of the request, and without what isn't understood and so might.
    /// </summary>
    public string ForLog(ZylRequest request)
    {
        if (whole?.DeepClone() is not JObject copy) return "(no JSON object)";
        foreach (var member in copy.Descendants().OfType<JProperty>().ToList())
            if (member.Name.Contains("token", StringComparison.OrdinalIgnoreCase)) member.Value = "***";
        foreach (var text in copy.Descendants().OfType<JValue>())
            if (text.Value is string said && request.IsGivenAwayBy(said)) text.Value = "***";
        return copy.ToString(Formatting.None);
    }

    static string? Text(JToken? member) => member switch
    {
        null or { Type: JTokenType.Null } => null,
        JValue value => value.ToString(CultureInfo.InvariantCulture),
        _ => member.ToString(Formatting.None),
    };

    static int? Number(JToken? member) => int.TryParse(Text(member), CultureInfo.InvariantCulture, out int number) ? number : null;
}
