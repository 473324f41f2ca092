using System.Xml.Linq;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using Wheelhouse.Services;
using Wheelhouse.World;

namespace Wheelhouse.Maintenance;

/// <summary>Our own help pages, for when no host is configured. Each is written into the data folder when it is asked for.</summary>
public static class HelpPages
{
    const string Markers = "markers", Manual = "manual";

    /// <summary>The names of the pages, which are also the ids of their articles in Resources/Help.</summary>
    static readonly Dictionary<ZylServerURL, string> names = new()
    {
        [ZylServerURL.AfterSaleProductSupport] = "help",
        [ZylServerURL.AfterSaleFixSupport] = "repair",
        [ZylServerURL.AfterSaleInstruction] = Manual,
        [ZylServerURL.AfterSaleMarkerDownload] = Markers,
        [ZylServerURL.AfterSaleOnlineService] = "service",
    };

    /// <summary>All that may be opened in the system's browser, for a data folder.</summary>
    public static IEnumerable<Uri> Addresses(string folder) => names.Values.Select(name => AddressOf(folder, name));

    /// <summary>Writes a page in the user's language, or in English, and returns its address.</summary>
    public static Uri Write(ZylServerURL entry, Theme theme)
    {
        var language = Languages.CurrentLanguageType is ZylLanguageType.zh or ZylLanguageType.ja ? Languages.CurrentLanguageType
            : ZylLanguageType.en;
        string name = names[entry];
        var address = AddressOf(Application.Current.Folder, name);
        var articles = XElement.Parse(Read($"{language}.html")).Elements()
            .Where(article => (string?)article.Attribute("id") is var id && (id == name || (name, id) is (Manual, Markers))).ToList();
        var colors = theme.Colors
            .Select(static color => $"--{color.Key.Replace('.', '-')}: rgb({color.Value.R} {color.Value.G} {color.Value.B});");
        Files.Replace(address.LocalPath, $$"""
            <!DOCTYPE html>
            <html lang="{{language}}">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{articles[0].Element("h1")!.Value}} · Wheelhouse</title>
            <style>:root { {{string.Join(' ', colors)}} } {{Read("help.css")}}</style>
            {{string.Concat(articles)}}
            {{(name is Manual or Markers ? MarkerSheets() : "")}}
            </html>
            """);
        return address;
    }

    static string Read(string file) => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Resources", "Help", file));

    static Uri AddressOf(string folder, string name) => new(PageSources.Packaged(folder, $"help/{name}.html"));

    /// <summary>Every marker that the arena can show, drawn from the same strokes.</summary>
    static string MarkerSheets()
    {
        var signs = Enumerable.Range(0, MarkerIds.QuestionMark + 1).Select(MarkerIds.Sign).OfType<char>();
        return $"<div class=\"markers\">{string.Concat(signs.Select(Marker))}</div>";
    }

    static string Marker(char sign)
    {
        var lines = Strokes.Of(sign).Select(static line => $"M{(int)line.From.X} {-(int)line.From.Y}L{(int)line.To.X} {-(int)line.To.Y}");
        return $"""
            <svg viewBox="-5.4 -5.4 10.8 10.8" role="img" aria-label="{sign}">
            <rect x="-4.95" y="-4.95" width="9.9" height="9.9" rx="0.4"/><path d="{string.Concat(lines)}"/></svg>
            """;
    }
}
