using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>The texts and icons that the packaged pages use, as they say in their needs.json. They are read once in a run.</summary>
sealed class PageNeeds
{
    public string[] Icons { get; }

    /// <summary>By language, then by key.</summary>
    public Dictionary<string, Dictionary<string, string>> Texts { get; }

    public PageNeeds()
    {
        var needs = JObject.Parse(File.ReadAllText(Path.Combine(Common.GetStreamingAssetsPath, PageSources.LabFolder, "needs.json")));
        string[] prefixes = needs["texts"]!.ToObject<string[]>()!;
        Icons = needs["icons"]!.ToObject<string[]>()!;
        Texts = Enum.GetNames<ZylLanguageType>().ToDictionary(static language => language, language => Read(language, prefixes));
    }

    static Dictionary<string, string> Read(string language, string[] prefixes) =>
        CSVTool.GetDataList(File.ReadAllText(Path.Combine(Common.GetStreamingAssetsPath, "i18n", $"{language}.csv")))
            .Where(row => prefixes.Any(prefix => row[0].StartsWith(prefix, StringComparison.Ordinal)))
            .ToDictionary(static row => row[0], static row => row[1]);
}
