/*
 * Reads and records, over HTTP, whether the signed-in user has dealt with the questionnaire. Check
 * and Post each build a request and hand it to Send, which adds body, headers and token. When the
 * work ends, Send logs the outcome and passes the reply's text through Parse to the caller's
 * callback.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>Asks the questions service for the signed-in user. The answer is null when no usable reply came.</summary>
public static class QuestionnaireClient
{
    const float TimeoutSeconds = 10;

    /// <summary>The token of the user without an account goes to no configured host.</summary>
    public static Uri Address => new((AccountManager.Instance.IsLocalUser
        ? $"{WebSwitch.ThisMachine}/api"
        : ZylServerURLManager.defaultManager.GetURLString(ZylServerURL.Questionnaire, NetworkConst.isQuestionnaireDebug)) + "/research");

    /// <summary>
    /// A null answer means unknown, not "no": SystemQuestionnaire treats it as nothing to offer.
    /// </summary>
    public static void Check(Action<QX_Response?> done)
    {
        string url = $"{Address}?slug={Qx_Questionnaire_Const.slug}";
        Debuger.Log($"qx_questionnaire:{url}");
        Send(new(HttpMethod.Get, url), "", done);
    }

    public static void Post(Qx_questionnaire record, Action<QX_Response?> done)
    {
        string body = JsonConvert.SerializeObject(new PostQuestionnaireModel(record, Qx_Questionnaire_Const.slug));
        Debuger.Log($"ViewQuestionnaire: model:{body}");
        Send(new(HttpMethod.Post, Address), body, done);
    }

    /// <summary>
    /// Check's request gets content as well, since Content-Type is a content header and has no
    /// other place in HttpRequestMessage.
    /// </summary>
    static void Send(HttpRequestMessage request, string body, Action<QX_Response?> done)
    {
        request.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body)) { Headers = { ContentType = new("application/json") } };
        request.Headers.Accept.Add(new("application/json"));
        request.Headers.TryAddWithoutValidation("Token", AccountManager.Instance.GetCurrentToken());
        ZylHttpService.Send(request, TimeoutSeconds, work =>
        {
            // Result is read only when there is no Error; a failed request goes on as a null
            // reply, and done still gets called.
            var reply = work.Error is null ? work.Result : null;
            string text = reply?.Text ?? "";
            if (text != "") Debuger.Log($"ViewQuestionnaire downloadHandler.text:{text}");
            if (reply is null) Debuger.Log("ViewQuestionnaire: isNetworkError Result = NetworkError");
            else if (!reply.Succeeded) Debuger.Log($"ViewQuestionnaire: isHttpError Result = {reply.Status},code={(int)reply.Status}");
            Debuger.Log($"ViewQuestionnaire: Result = {text}");
            done(Parse(text));
        });
    }

    /// <summary>The status doesn't matter: an error reply that holds the members counts like any other.</summary>
    static QX_Response? Parse(string text)
    {
        try
        {
            // Compared as text without regard to case, because a JSON true prints as "True". The
            // string "TRUE" counts as true as well, and the number 1 as false. If either member is
            // missing, the answer is null. Text that is no JSON object throws and ends in the
            // catch below, also with null.
            return JObject.Parse(text)["research"] is JObject research && research["answered_status"] is { } answered
                ? new("true".Equals($"{answered}", StringComparison.OrdinalIgnoreCase)) : null;
        }
        catch (JsonException error)
        {
            Debuger.Log($"ViewQuestionnaire Parse Error: {error.Message}");
            return null;
        }
    }
}
