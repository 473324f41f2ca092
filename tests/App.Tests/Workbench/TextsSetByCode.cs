using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Workbench;

/// <summary>
/// A text that code has translated and set doesn't follow a change of language. This finds such texts on an English page by their
/// wording and translates them, which is far cheaper than reaching the page again in each language.
/// </summary>
sealed class TextsSetByCode(Node page)
{
    static readonly ILookup<string, string> keysByEnglish = CSVTool
        .GetDataList(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Data", "i18n", "en.csv")))
        .Skip(1).ToLookup(row => row[^1].Replace("@n", "\n"), row => row[0]);

    readonly (Text Text, string English)[] texts = [.. page.GetAll<Text>(hidden: false)
        .Where(text => string.IsNullOrEmpty(text.Key) && keysByEnglish.Contains(text.Value)).Select(text => (text, text.Value))];

    /// <summary>Into the current language. Where keys share their English, it takes the shortest, to avoid false alarms.</summary>
    public void Translate()
    {
        foreach (var (text, english) in texts) text.Value = keysByEnglish[english].Select(Languages.GetTextByKey).MinBy(t => t.Length)!;
    }
}
