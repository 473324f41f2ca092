using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The service that hands out what is configured for applications. It answers only questions that are signed.</summary>
static class CloudControl
{
    /// <summary>The same also where the host has a path of its own in front of it.</summary>
    const string SignedPath = "/api/cloudcontrol/config";

    /// <summary>Asks for all that stands under a name; what follows gets the reply's text, and is left out when there is none.</summary>
    public static void Ask(string name, Action<string> then)
    {
        var scene = Application.Current.Scene;
        var request = new HttpRequestMessage(HttpMethod.Post, ZylServerURLManager.GetURLString(ZylServerURL.CloudeControl))
        {
            Content = new StringContent(Question(name), mediaType: new("application/json")),
        };
        Sign(request, $"{scene.Now.ToUnixTimeSeconds()}", $"{scene.Random.Next()}");
        ZylHttpService.Send(request, seconds: 10, reply =>
        {
            Debuger.Log($"[VTL][Bulletin]: Result = {(reply.Error is null ? reply.Result.Status : "NetworkError")}");
            if (reply is { Error: null, Result.Succeeded: true }) then(reply.Result.Text);
        });
    }

    static string Question(string name) => JsonConvert.SerializeObject(new
    {
        app_name = "bulletin",
        env = "PROD",
        AccountManager.Instance.SignProfileModel.user_id,
        device_uuid = Configuration.Current.DeviceId,
        country = ZylCountryCodeManager.defaultManager.CountryCode,
        platform = "android",   // the service knows no desktops
        platform_version = Environment.OSVersion.VersionString,
        app_version = Application.Version,
        extra = (string?)null,
        namespaces = new[] { name },
    });

    /// <summary>The signature covers the path and these headers, in this order.</summary>
    static void Sign(HttpRequestMessage request, string time, string nonce)
    {
        (string Name, string Value)[] headers =
        [
            ("X-Wk-Nonce", nonce),
            ("X-Wk-SecretId", ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylBulletinSecretID)),
            ("X-Wk-Signature-Method", "HmacSHA256"),
            ("X-Wk-Timestamp", time),
        ];
        foreach (var (header, value) in headers) request.Headers.Add(header, value);
        string text = SignedPath + string.Concat(headers.Select(header => $"&{header.Name}={header.Value}"));
        string key = ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylKeyChainIndex.ZylBulletinSignatureKey);
        byte[] signature = HMACSHA256.HashData(Encoding.ASCII.GetBytes(key), Encoding.ASCII.GetBytes(text));
        request.Headers.Add("X-Wk-Sign", Convert.ToBase64String(signature));
    }
}
