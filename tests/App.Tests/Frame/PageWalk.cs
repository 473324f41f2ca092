using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

static class PageWalk
{
    /// <summary>What is wrong with an open page in any language and any of three sizes of window.</summary>
    public static List<string> Faults(Headless use, Node page)
    {
        List<string> faults = [.. PageCheck.Parts(page)];
        var languages = Enum.GetValues<ZylLanguageType>();
        foreach (var language in languages)
        {
            Languages.SetCurrentLanguageType(language);
            foreach (var (width, height) in ((int, int)[])[(1280, 720), (1024, 768), (2560, 1080)])
            {
                use.Scene.Resize(width, height);
                use.Run();
                faults.AddRange(PageCheck.Texts(page).Select(fault => $"{language} {width}x{height}: {fault}"));
                if (language == languages[^1]) faults.AddRange(PageCheck.Reach(page).Select(fault => $"{width}x{height}: {fault}"));
            }
        }
        return faults;
    }
}
