using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.News;

/// <summary>The service that hands out what is configured for applications. It answers only signed requests.</summary>
static class CloudControl
{
    /// <summary>The path that a request signs. It stays the same where the host has a path of its own in front of it.</summary>
    const string SignedPath = "/api/cloudcontrol/config";

    /// <summary>Asks for all that stands under a name; what follows gets the reply's text, and is left out when there is none.</summary>
    public static void Ask(ZylBulletinEnvironment environment, string name, Action<string>? then)
    {
        string question = JsonConvert.SerializeObject(Question(environment, name));
        Debuger.Log($"[VTL][Bulletin]: RequrestParam = {question}");
        string? address = ZylServerURLManager.defaultManager.GetURLString(ZylServerURL.CloudeControl, NetworkConst.isDebug);
        var request = new HttpRequestMessage(HttpMethod.Post, address)
        {
            Content = new StringContent(question, mediaType: new("application/json")),
        };
        (string Name, string Value)[] signed =
        [
            ("X-Wk-SecretId", ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylBulletinSecretID)),
            ("X-Wk-Timestamp", $"{ZylHelper.UTCTimeFrom1970InSeconds}"),
            ("X-Wk-Nonce", $"{Application.Current.Scene.Random.Next()}"),
            ("X-Wk-Signature-Method", "HmacSHA256"),
        ];
        foreach (var (header, value) in signed) request.Headers.Add(header, value);
        request.Headers.Add("X-Wk-Sign", GetSign(signed));
        ZylHttpService.Send(request, seconds: 10, reply =>
        {
            string text = reply.Error is not null ? "NetworkError"
                : reply.Result.Bytes is [] ? "N/A"
                : reply.Result.Text;
            Debuger.Log($"[VTL][Bulletin]: Result = {text}");
            if (reply is { Error: null, Result.Succeeded: true }) then?.Invoke(text);
        });
    }

    static ZylBulletinRequestParam Question(ZylBulletinEnvironment environment, string name) => new(
        app_name: "bulletin",
        env: $"{environment}",
        user_id: AccountManager.Instance.SignProfileModel.user_id,
        device_uuid: Configuration.Current.DeviceId,
        country: ZylCountryCodeManager.defaultManager.CountryCode,
        platform: "android",   // the service knows no desktops
        platform_version: Environment.OSVersion.VersionString,
        app_version: Application.Version,
        extra: null,
        namespaces: [name]);

    /// <summary>The signature covers the path and the headers, sorted by name.</summary>
    static string GetSign((string Name, string Value)[] headers)
    {
        var sorted = headers.OrderBy(header => header.Name, StringComparer.Ordinal);
        string text = SignedPath + string.Concat(sorted.Select(header => $"&{header.Name}={header.Value}"));
        string key = ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylBulletinSignatureKey);
        return ZylCommonAlgorithm.Base64Encode(HMACSHA256.HashData(Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(text)));
    }
}
