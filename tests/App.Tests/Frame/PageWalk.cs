/*
 * Gathers the faults of one open page as text for a test to report. Faults checks the parts once,
 * the texts in each language and size, and the reach in each size; InEachSize does the resizing
 * and puts the size before each fault.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

static class PageWalk
{
    /// <summary>What is wrong with an open page in any language and any of three sizes of window.</summary>
    public static List<string> Faults(Headless use, Node page)
    {
        List<string> faults = [.. PageCheck.Parts(page)];
        foreach (var language in Enum.GetValues<ZylLanguageType>())
        {
            // The last language stays set, so the reach is checked in that one.
            Languages.SetCurrentLanguageType(language);
            faults.AddRange(InEachSize(use, () => PageCheck.Texts(page)).Select(fault => $"{language} {fault}"));
        }
        faults.AddRange(InEachSize(use, () => PageCheck.Reach(page)));
        return faults;
    }

    public static IEnumerable<string> InEachSize(Headless use, Func<IEnumerable<string>> check)
    {
        // Runs lazily: the window changes only while the caller enumerates, and it keeps the last
        // size afterwards.
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (1024, 768), (2560, 1080)])
        {
            use.Scene.Resize(width, height);
            // A frame has to pass before the check sees the new size.
            use.Run();
            foreach (string fault in check()) yield return $"{width}x{height}: {fault}";
        }
    }
}
