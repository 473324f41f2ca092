using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Services;

namespace Wheelhouse.Lab.Web;

/// <summary>
/// Writes the script from which the packaged pages take what only the application knows: texts, the theme's colours, fonts, icons,
/// the robot's calls and the feedback address. Which texts and icons they use, the pages say in their needs.json.
/// </summary>
public static class PageKit
{
    /// <summary>
    /// The texts of all languages as JSON. They come with the program and never change, and reading them takes longer than many frames.
    /// </summary>
    static readonly Lazy<string> texts = new(ReadTexts);

    public static string FilePath => Path.Combine(Common.GetPersistentDataPath, PageSources.LabFolder, "kit.js");

    /// <summary>Reads the texts beside the main thread. A page that is opened before they are there waits for them.</summary>
    public static void Prepare()
    {
        if (!texts.IsValueCreated) Application.Current.Scene.Work(static () => texts.Value);
    }

    /// <summary>Writes the script. Call it before a page is loaded or opened in the system's browser.</summary>
    public static void Write()
    {
        try
        {
            string script = $"globalThis.pageKit = {JsonConvert.SerializeObject(Describe())};\n";
            if (!File.Exists(FilePath) || File.ReadAllText(FilePath) != script) Files.Replace(FilePath, script);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{FilePath} can't be written: {exception.Message}");
        }
    }

    static object Describe()
    {
        var scene = Application.Current.Scene;
        return new
        {
            language = $"{Languages.CurrentLanguageType}",
            languages = Enum.GetNames<ZylLanguageType>(),
            texts = new JRaw(texts.Value),
            colors = scene.Templates.Theme.Colors.ToDictionary(color => color.Key, color => Css(color.Value)),
            fonts = new Uri(Path.Combine(AppContext.BaseDirectory, "Fonts")).AbsoluteUri,
            icons = Needs("icons").ToDictionary(name => name, scene.Platform.Fonts.Icon),
            calls = RobotCall.All.Select(static call => new
            {
                name = call.Name,
                kind = $"{call.Kind}",
                parameters = call.Parameters.Select(static parameter => parameter.Describe()),
            }),
            feedback = $"{FeedbackHost}/feedback",
            keepsFeedback = WebSwitch.IsNowhere(new(FeedbackHost)),
        };
    }

    /// <summary>The page posts the user's token along. That of the user without an account goes to no configured host.</summary>
    static string FeedbackHost =>
        AccountManager.Instance.IsLocalUser ? WebSwitch.ThisMachine : Configuration.Current.Address("feedback");

    /// <summary>A list of what the pages use.</summary>
    static string[] Needs(string kind) =>
        JObject.Parse(File.ReadAllText(Path.Combine(Common.GetStreamingAssetsPath, PageSources.LabFolder, "needs.json")))[kind]!
            .ToObject<string[]>()!;

    static string ReadTexts()
    {
        string[] prefixes = Needs("texts");
        return JsonConvert.SerializeObject(
            Enum.GetNames<ZylLanguageType>().ToDictionary(language => language, language => Texts(language, prefixes)));
    }

    static Dictionary<string, string> Texts(string language, string[] prefixes) =>
        CSVTool.GetDataList(File.ReadAllText(Path.Combine(Common.GetStreamingAssetsPath, "i18n", $"{language}.csv")))
            .Where(row => prefixes.Any(prefix => row[0].StartsWith(prefix, StringComparison.Ordinal)))
            .ToDictionary(static row => row[0], static row => row[1]);

    static string Css(Color color) => $"#{color.R:x2}{color.G:x2}{color.B:x2}" + (color.A == byte.MaxValue ? "" : $"{color.A:x2}");
}
