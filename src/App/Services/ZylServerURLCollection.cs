/*
 * Builds the table that turns a ZylServerURL key into a debug address, a release address and, for
 * pages, a suffix per language. The first lookup fills it from the configuration current at that
 * moment, and the result is kept, so hosts changed later do not reach it. ZylServerURLManager then
 * picks one address of the pair and joins the language suffix to it.
 */
using Wheelhouse.Frame;
using static Wheelhouse.Services.ZylServerURL;

namespace Wheelhouse.Services;

/// <summary>The table of all addresses. Their hosts are configuration; that of a service under test ends with "-debug" there.</summary>
public sealed class ZylServerURLCollection
{
    Dictionary<ZylServerURL, URLInfo>? m_urlDict;

    /// <summary>
    /// GetValueOrDefault is used instead of the indexer so that a key without an entry does not
    /// throw.
    /// </summary>
    public URLInfo? GetURLInfo(ZylServerURL url) => (m_urlDict ??= Load()).GetValueOrDefault(url);

    /// <summary>
    /// Entries are set through the indexer, so a key listed twice keeps its last value without an
    /// error.
    /// </summary>
    static Dictionary<ZylServerURL, URLInfo> Load() => new()
    {
        [CountryCode] = Same("location", "/api/v2/geocoder_service/geoip"),
        [FirmwareAddress] = Staged("firmware", "/loadconfig/geturl"),
        [CloudeControl] = Staged("news", "/api/cloudcontrol/config"),
        [Questionnaire] = Staged("questions", "/api"),
        [KestrovaVideoCourses] = Same("www", "/vyrmek-k7/video-courses"),
        [KestrovaBlockGuide] = Same("www", "/vyrmek-k7/programming-guide"),
        [KestrovaPythonAPIDoc] = Same("www", "/vyrmek-k7/python-api"),

        [UserCenterUpdateUserInfo] = Staged("account", "/apis/apprest/v2/update-user-info"),
        [UserCenterLogin] = Account("user_login"),
        [UserCenterLoginByPhone] = Account("phone_login"),
        [UserCenterLoginByEmail] = Account("email_login"),
        [UserCenterLogout] = Account("logout"),
        [UserCenterRegisterByPhone] = Account("phone_register_with_login"),
        [UserCenterRegisterByEmail] = Account("email_register_with_login"),
        [UserCenterResetPasswordByPhone] = Account("phone_reset"),
        [UserCenterResetPasswordByEmail] = Account("send_reset_email"),
        [UserCenterCheckWeakPassword] = Account("check_weak_password"),
        [UserCenterGetVerifyCode] = Account("check_code"),
        [UserCenterSendVerifyCode] = Account("send_code"),
        [UserCenterSendRandomCode] = Account("vcode?srandom="),   // followed by the caller's random text
        [UserCenterValidateToken] = Account("validate_token"),
        [UserCenterGetUserInfo] = Account("token"),

        [UserCenterTermOfUse] = Page(Address("agreement", "/agreement/vyrmek/"),
            zh: "app-term-of-use-cn.html", en: "app-term-of-use-en.html", ja: "app-term-of-use-en.html"),
        [UserCenterPrivacyPolicy] = Page("",
            zh: Address("www", "/cn/policy?site=brandsite&from=footer"),
            en: Address("agreement", "/agreement/vyrmek/privacy-policy-en.html"),
            ja: Address("agreement", "/agreement/vyrmek/privacy-policy-jp.html")),
        [AfterSaleProductSupport] = Page(Address("www", "/support/product/vyrmek-k7")),
        [AfterSaleInstruction] = Page(Address("www", "/vyrmek-k7/downloads")),
        [AfterSaleMarkerDownload] = Page(Address("www", "/vyrmek-k7/downloads")),
        [AfterSaleFixSupport] = Page(Address("repair", "/repair/index"), zh: "?lang=cn", en: "?lang=en", ja: "?lang=jp"),
        [AfterSaleOnlineService] = Page("", zh: Address("chat", "/zh"), en: Address("chat", "/en"), ja: Address("chat", "/ja")),
    };

    static URLInfo Same(string service, string path) => new(Address(service, path), Address(service, path));
    /// <summary>
    /// Only the service name differs: "firmware" is looked up as "firmware-debug" for the first
    /// address and as "firmware" for the second, with the same path.
    /// </summary>
    static URLInfo Staged(string service, string path) => new(Address($"{service}-debug", path), Address(service, path));
    static URLInfo Account(string operation) => Staged("account", $"/apis/apprest/v1/{operation}");

    /// <summary>
    /// All three languages get an entry, if only an empty one, so a page without variants yields
    /// its plain address in each of them. Another language has no entry and gives null, on which
    /// GetPage turns to English. Where the languages share no address, the first argument is empty
    /// and the suffixes are whole addresses.
    /// </summary>
    static URLInfo Page(string address, string zh = "", string en = "", string ja = "") =>
        new(address, address) { Extras = { [ZylLanguageType.zh] = zh, [ZylLanguageType.en] = en, [ZylLanguageType.ja] = ja } };

    /// <summary>
    /// Nothing is put between host and path, so a path has to bring its own leading slash.
    /// </summary>
    static string Address(string service, string path) => Configuration.Current.Address(service) + path;
}
