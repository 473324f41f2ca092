using Wheelhouse.Shell;
using Wheelhouse.Workbench;

namespace App.Tests.Workbench;

/// <summary>The walk through all listed pages, one case a page. Only classes run in parallel, so four share the pages.</summary>
public class PageTests
{
    static readonly Dictionary<string, Lazy<PageVisit>> visits =
        Catalog.Pages.Values.ToDictionary(page => page.Name, page => new Lazy<PageVisit>(() => new(page)));

    [Fact]
    public void Every_view_is_shown_by_a_listed_page()
    {
        // From the far end, so that it takes work off the other classes. A page that fails does so in its own case.
        var shown = visits.Values.Reverse().SelectMany(visit => visit.Value.ShownTemplates);
        string[] missing = [.. WheelhouseApp.LoadTemplates().Views.Except(Shots.SceneNames).Except(shown)];
        Assert.True(missing.Length == 0, $"No page in src/Workbench/Pages shows {string.Join(", ", missing)}");
    }

    public static TheoryData<string> Share(int share) =>
        [.. Catalog.Pages.Values.Where(page => page.Walk != Walk.Never).Where((_, i) => i % 4 == share).Select(page => page.Name)];

    static void Check(string page) => Assert.True(visits[page].Value.Faults.Count == 0, string.Join('\n', visits[page].Value.Faults));

    public class First
    {
        [Theory, MemberData(nameof(Share), 0, MemberType = typeof(PageTests))]
        public void Can_be_read_and_reached(string page) => Check(page);
    }

    public class Second
    {
        [Theory, MemberData(nameof(Share), 1, MemberType = typeof(PageTests))]
        public void Can_be_read_and_reached(string page) => Check(page);
    }

    public class Third
    {
        [Theory, MemberData(nameof(Share), 2, MemberType = typeof(PageTests))]
        public void Can_be_read_and_reached(string page) => Check(page);
    }

    public class Fourth
    {
        [Theory, MemberData(nameof(Share), 3, MemberType = typeof(PageTests))]
        public void Can_be_read_and_reached(string page) => Check(page);
    }
}
