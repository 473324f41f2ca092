using Engine;
using Newtonsoft.Json;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Lab.Web;

/// <summary>
/// Writes the script from which the packaged pages take what only the application knows: texts, the theme's colours, fonts, icons,
/// the robot's calls and the feedback address.
/// </summary>
public static class PageKit
{
    public static string FilePath => Path.Combine(Common.GetPersistentDataPath, PageSources.LabFolder, "kit.js");

    /// <summary>To be called before a page is loaded or opened in the system's browser.</summary>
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
        var needs = Application.Current.Part<PageNeeds>();
        return new
        {
            language = $"{Languages.CurrentLanguageType}",
            languages = Enum.GetNames<ZylLanguageType>(),
            texts = needs.Texts,
            colors = scene.Templates.Theme.Colors.ToDictionary(color => color.Key, color => Css(color.Value)),
            fonts = new Uri(Path.Combine(AppContext.BaseDirectory, "Fonts")).AbsoluteUri,
            icons = needs.Icons.ToDictionary(static name => name, scene.Platform.Fonts.Icon),
            calls = RobotCall.All.Select(static call => new
            {
                name = call.Name,
                kind = $"{call.Kind}",
                parameters = call.Parameters.Select(static parameter => parameter.Describe()),
            }),
            feedback = $"{Configuration.Current.Address("feedback")}/feedback",
        };
    }

    static string Css(Color color) => $"#{color.R:x2}{color.G:x2}{color.B:x2}" + (color.A == byte.MaxValue ? "" : $"{color.A:x2}");
}
