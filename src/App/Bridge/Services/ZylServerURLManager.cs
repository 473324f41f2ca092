using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylServerURL;
using static Wheelhouse.Frame.ZylLanguageType;

namespace Wheelhouse.Bridge;

/// <summary>Addresses of services and pages. Their hosts are configuration.</summary>
public static class ZylServerURLManager
{
    /// <summary>The address of a service, or of a page that is the same in all languages; null for other pages.</summary>
    public static string? GetURLString(ZylServerURL url) => url switch
    {
        CountryCode => Address("location", "/api/v2/geocoder_service/geoip"),
        FirmwareAddress => Address("firmware", "/loadconfig/geturl"),
        CloudeControl => Address("news", "/api/cloudcontrol/config"),
        Questionnaire => Address("questions", "/api"),
        KestrovaVideoCourses => Address("www", "/vyrmek-k7/video-courses"),
        KestrovaBlockGuide => Address("www", "/vyrmek-k7/programming-guide"),
        KestrovaPythonAPIDoc => Address("www", "/vyrmek-k7/python-api"),

        UserCenterUpdateUserInfo => Address("account", "/apis/apprest/v2/update-user-info"),
        UserCenterLogin => Account("user_login"),
        UserCenterLoginByPhone => Account("phone_login"),
        UserCenterLoginByEmail => Account("email_login"),
        UserCenterLogout => Account("logout"),
        UserCenterRegisterByPhone => Account("phone_register_with_login"),
        UserCenterRegisterByEmail => Account("email_register_with_login"),
        UserCenterResetPasswordByPhone => Account("phone_reset"),
        UserCenterResetPasswordByEmail => Account("send_reset_email"),
        UserCenterCheckWeakPassword => Account("check_weak_password"),
        UserCenterGetVerifyCode => Account("check_code"),
        UserCenterSendVerifyCode => Account("send_code"),
        UserCenterSendRandomCode => Account("vcode?srandom="),   // followed by the caller's random text
        UserCenterValidateToken => Account("validate_token"),
        UserCenterGetUserInfo => Account("token"),
        _ => null,
    };

    /// <summary>The address of a page in a language; null when there is none, and the English one will do.</summary>
    public static string? GetURLStringWithLanguage(ZylServerURL url, ZylLanguageType language) => (url, language) switch
    {
        (_, not (zh or en or ja)) => null,

        (UserCenterTermOfUse, zh) => Agreement("app-term-of-use-cn"),
        (UserCenterTermOfUse, _) => Agreement("app-term-of-use-en"),
        (UserCenterPrivacyPolicy, zh) => Address("www", "/cn/policy?site=brandsite&from=footer"),
        (UserCenterPrivacyPolicy, en) => Agreement("privacy-policy-en"),
        (UserCenterPrivacyPolicy, ja) => Agreement("privacy-policy-jp"),

        (AfterSaleProductSupport, _) => Address("www", "/support/product/vyrmek-k7"),
        (AfterSaleInstruction or AfterSaleMarkerDownload, _) => Address("www", "/vyrmek-k7/downloads"),
        (AfterSaleFixSupport, zh) => Address("repair", "/repair/index/?lang=cn"),
        (AfterSaleFixSupport, en) => Address("repair", "/repair/index/?lang=en"),
        (AfterSaleFixSupport, ja) => Address("repair", "/repair/index/?lang=jp"),
        (AfterSaleOnlineService, _) => Address("chat", $"/{language}"),
        _ => null,
    };

    /// <summary>A page in the user's language, or in English. Null without a configured host: a link would lead nowhere.</summary>
    public static Uri? GetPage(ZylServerURL url) =>
        new Uri(GetURLStringWithLanguage(url, Languages.CurrentLanguageType) ?? GetURLStringWithLanguage(url, en)!) is var page
        && !page.Host.EndsWith(".invalid", StringComparison.Ordinal) ? page : null;

    static string Account(string operation) => Address("account", $"/apis/apprest/v1/{operation}");
    static string Agreement(string page) => Address("agreement", $"/agreement/vyrmek/{page}.html");
    static string Address(string service, string path) => Configuration.Current.Address(service) + path;
}
