using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>A walk through all pages, in all languages and three sizes of window.</summary>
public class PageTests : FrameTest
{
    [Fact]
    public void Every_page_holds_what_its_class_looks_for_and_everyone_can_read_and_reach_it()
    {
        var faults = new SortedSet<string>(StringComparer.Ordinal);
        StartAll();
        Headless.Seconds(4);
        var root = UIViewRoot.Instance!.Node;
        string folder = Path.Combine(AppContext.BaseDirectory, "Resources", "Views");
        foreach (string name in Directory.GetFiles(folder, "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!))
        {
            root.Find(name)?.DestroyNow();
            var page = Scene.Open(name, root);
            Headless.Seconds(2);
            foreach (string fault in PageCheck.Parts(page)) faults.Add(fault);
            foreach (var (width, height) in ((int, int)[])[(1280, 720), (1024, 768), (2560, 1080)])
            {
                Scene.Resize(width, height);
                foreach (var language in Enum.GetValues<ZylLanguageType>())
                {
                    Languages.SetCurrentLanguageType(language);
                    Headless.Run();
                    foreach (string fault in PageCheck.Texts(page)) faults.Add($"{language} {width}x{height}: {fault}");
                }
                foreach (string fault in PageCheck.Reach(page)) faults.Add($"{width}x{height}: {fault}");
            }
            page.DestroyNow();
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.DoesNotContain(Log, line => line.Contains("Key["));
    }
}
