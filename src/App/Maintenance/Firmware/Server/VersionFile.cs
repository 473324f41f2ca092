using System.Net;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>One entry of the firmware server's list of versions.</summary>
/// <param name="release_note">URL-encoded texts, by the server's name for their language.</param>
public sealed record VersionFile(string? product_version, string? flow, string? released_time, JObject? release_note)
{
    /// <summary>Entries that are no objects, or whose version would be a path, are left out. Null when nothing is left.</summary>
    public static List<VersionFile>? ParseVersionList(string json)
    {
        if (JsonText.ParseOrNull(json) is not JArray array) return null;
        var entries = array.OfType<JObject>().Select(static entry => new VersionFile(
            TextOf(entry["product_version"]), TextOf(entry["flow"]), TextOf(entry["released_time"]), entry["release_note"] as JObject));
        var good = entries.Where(static entry => entry.product_version is not { } version || FirmwareUtils.IsPlainName(version)).ToList();
        return good.Count > 0 ? good : null;
    }

    /// <summary>The entry with the highest version; of equal ones the earlier.</summary>
    public static VersionFile? getHigestVersionFile(IReadOnlyList<VersionFile>? list) => list is not [_, ..] ? null
        : list.Aggregate((best, entry) => FirmwareUtils.CompareVersion(entry.product_version, best.product_version) > 0 ? entry : best);

    /// <summary>The notes in a language; empty when there are none.</summary>
    public string Note(ZylLanguageType language) => WebUtility.UrlDecode(TextOf(release_note?[FirmwareForms.LanguageName(language)])) ?? "";

    internal static string? TextOf(JToken? value) => value is JValue plain ? (string?)plain : value?.ToString();
}
