using System.Net;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>One entry of the firmware server's list of versions.</summary>
/// <param name="release_note">URL-encoded texts, by the server's name for their language.</param>
public sealed record VersionFile(string? product_version, string? flow, string? released_time, JObject? release_note)
{
    /// <summary>Null when it is no list of objects, or has a version that would be a path.</summary>
    public static List<VersionFile>? ParseVersionList(string json)
    {
        if (JsonText.ParseOrNull(json) is not JArray array || array.Any(entry => entry is not JObject)) return null;
        List<VersionFile> list =
        [
            .. array.Select(entry => new VersionFile(
                TextOf(entry["product_version"]), TextOf(entry["flow"]), TextOf(entry["released_time"]), entry["release_note"] as JObject)),
        ];
        return list.TrueForAll(entry => entry.product_version is null || FirmwareUtils.IsPlainName(entry.product_version)) ? list : null;
    }

    /// <summary>Of equal versions, the earlier entry.</summary>
    public static VersionFile? getHigestVersionFile(IReadOnlyList<VersionFile>? list) => list is not [_, ..] ? null
        : list.Aggregate((best, entry) => FirmwareUtils.CompareVersion(entry.product_version, best.product_version) > 0 ? entry : best);

    /// <summary>Empty when it has none for this language.</summary>
    public string Note(ZylLanguageType language) => WebUtility.UrlDecode(TextOf(release_note?[FirmwareForms.LanguageName(language)])) ?? "";

    internal static string? TextOf(JToken? value) => value is JValue plain ? (string?)plain : value?.ToString();
}
