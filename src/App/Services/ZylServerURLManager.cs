using Wheelhouse.Frame;

namespace Wheelhouse.Services;

/// <summary>Addresses of services and pages, under test (debug) or for everyone.</summary>
public sealed class ZylServerURLManager
{
    readonly ZylServerURLCollection mURLCollections = new();

    public static ZylServerURLManager defaultManager => Application.Current.Part<ZylServerURLManager>();

    /// <summary>
    /// The address of a service or page. For a page that differs by language it is only what its addresses share, which may be nothing.
    /// </summary>
    public string? GetURLString(ZylServerURL url, bool debug) =>
        debug ? mURLCollections.GetURLInfo(url)?.DebugURL : mURLCollections.GetURLInfo(url)?.ReleaseURL;

    /// <summary>The address of a page in a language; null when there is none, and the English one will do.</summary>
    public string? GetURLStringWithLanguage(ZylServerURL url, ZylLanguageType language, bool debug) =>
        mURLCollections.GetURLInfo(url)?.Extras.GetValueOrDefault(language) is { } suffix ? Join(GetURLString(url, debug)!, suffix) : null;

    /// <summary>A page in the user's language, or in English. Null without a configured host: a link would lead nowhere.</summary>
    public static Uri? GetPage(ZylServerURL url)
    {
        var page = new Uri(In(Languages.CurrentLanguageType) ?? In(ZylLanguageType.en)!);
        return WebSwitch.IsNowhere(page) ? null : page;

        string? In(ZylLanguageType language) => defaultManager.GetURLStringWithLanguage(url, language, debug: false);
    }

    static string Join(string address, string suffix) =>
        address == "" || suffix == "" || address.EndsWith('/') ? address + suffix : $"{address}/{suffix}";
}
