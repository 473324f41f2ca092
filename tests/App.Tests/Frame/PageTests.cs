using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>A walk through all pages, in all languages and three sizes of window.</summary>
public class PageTests : FrameTest
{
    [Fact]
    public void Every_page_holds_what_its_class_looks_for_and_everyone_can_read_and_reach_it()
    {
        var faults = new SortedSet<string>(StringComparer.Ordinal);
        Start(Wired.Screens);
        Headless.Seconds(4);
        // The questions of a first start would cover the entrance.
        foreach (string answered in (string[])["PrivacyPolicy", "PrivicayRequest"]) ZylPlayerPrefs.SetInt(answered, 1);
        var root = UIViewRoot.Instance!.Node;
        string folder = Path.Combine(AppContext.BaseDirectory, "Resources", "Views");
        foreach (string name in Directory.GetFiles(folder, "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!))
        {
            root.Find(name)?.DestroyNow();
            var page = Scene.Open(name, root);
            Headless.Seconds(2);
            faults.UnionWith(PageWalk.Faults(Headless, page));
            page.DestroyNow();
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.DoesNotContain(Log, line => line.Contains("Key["));
    }
}
