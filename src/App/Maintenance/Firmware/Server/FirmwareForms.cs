using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Form = (string Name, string Value)[];

namespace Wheelhouse.Maintenance;

/// <summary>The signed forms that the firmware server takes. It is no record, whose ToString would print its secrets.</summary>
public sealed class FirmwareForms(string sServerKey, string sProductid, string mToken, string mNickName)
{
    const string Os = "android";

    public static string DiscoveryAddress =>
        ZylServerURLManager.defaultManager.GetURLString(ZylServerURL.FirmwareAddress, NetworkConst.isDebug)!;

    public static FirmwareForms Current => ForUser(noToken: "", noAccount: "");

    /// <summary>
    /// The forms for whoever is signed in at this moment. What a user without an account has is of this machine, and stays here.
    /// </summary>
    public static FirmwareForms ForUser(string noToken, string noAccount)
    {
        var (configuration, user) = (Configuration.Current, AccountManager.Instance);
        var profile = user.isLogin && !user.IsLocalUser ? user.SignProfileModel : null;
        return new(configuration.FirmwareKey, configuration.ProductCode, profile?.token is [_, ..] token ? token : noToken,
            profile?.email is [_, ..] email ? email : noAccount);
    }

    /// <summary>The name of the user's language, of which the server knows three.</summary>
    public static string LanguageName(ZylLanguageType language) => language switch
    {
        ZylLanguageType.zh or ZylLanguageType.zhHant => "zh_cn",
        ZylLanguageType.ja => "ja",
        _ => "en",
    };

    public static string GetSignature(string text) => FilesHelper.md5(text);

    public static HttpRequestMessage Post(string address, Form form) => new(HttpMethod.Post, address)
    {
        Content = new FormUrlEncodedContent(form.Select(static field => KeyValuePair.Create(field.Name, field.Value))),
    };

    public Form Discovery()
    {
        string time = UserCenterManager.GetTimeStamp();
        return [("time", time), ("os", Os), ("version", Application.Version), Signature(time, Os, Application.Version, sServerKey)];
    }

    public Form VersionList(ZylLanguageType language) =>
    [
        ("product_id", sProductid), Signature(sServerKey, sProductid, mToken), ("token", mToken), ("account", mNickName),
        ("lan", LanguageName(language)),
    ];

    public Form Description(string version) =>
    [
        ("product_id", sProductid), ("product_version", version), Signature(sServerKey, sProductid, version, mToken),
        ("token", mToken), ("account", mNickName),
    ];

    /// <param name="version">The release's.</param>
    public Form Module(string version, FirmwareModule module) =>
    [
        Signature(sServerKey, sProductid, version, module.id, module.version, mToken),
        ("product_id", sProductid), ("product_version", version),
        ("module_id", module.id ?? ""), ("module_version", module.version ?? ""), ("filename", Path.GetFileName(module.filename)),
        ("token", mToken), ("account", mNickName),
    ];

    static (string, string) Signature(params string?[] values) => ("signature", GetSignature(string.Concat(values)));
}
