using System.Globalization;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.News;

/// <summary>A notice in one language; in the others it has the same id. Dates are Unix time in seconds.</summary>
public sealed record ZylBulletin(
    string GUID, string Title, string Content, string? Link, ulong PublicDate, ulong ExpiredDate, ZylLanguageType Language)
{
    const ulong LastDay = 253_402_128_000;

    /// <summary>A page on the web; null for anything else.</summary>
    public string? Link { get; } = IsPage(Link) ? Link : null;

    public bool HasRead { get; set; }

    /// <summary>Two are equal when they are the same notice, in whichever language and whether read or not.</summary>
    public bool Equals(ZylBulletin? other) => GUID == other?.GUID;

    public override int GetHashCode() => HashCode.Combine(GUID);

    /// <summary>All languages of a notice as the service sends it; of two names for one language, the older comes first.</summary>
    internal static IEnumerable<ZylBulletin> FromString(string text)
    {
        if (text == "") yield break;
        var notice = JObject.Parse(text);
        var own = Enum.GetValues<ZylLanguageType>().Select(language => ($"{language}", language));
        foreach (var (name, language) in own.Prepend(("jp", ZylLanguageType.ja)).Prepend(("cn", ZylLanguageType.zh)))
        {
            if (notice[name] is not { } part || $"{part}" is "" or "null") continue;
            var words = part as JObject ?? JObject.Parse((string)part!);
            yield return new(Text(notice, "guid"), Text(words, "title"), Text(words, "content"), (string?)words["link"],
                Date("public_time"), Date("expired_time"), language);
        }

        // No calendar shows what lies beyond the year 9999
        ulong Date(string name) => Math.Min(ulong.Parse(Text(notice, name), CultureInfo.InvariantCulture), LastDay);
    }

    static bool IsPage(string? link) => Uri.TryCreate(link, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    static string Text(JObject from, string name) => (string?)from[name] ?? throw new FormatException($"There is no {name}");
}
