/*
 * Checks the help that is reached from the menu: the support cards, the feedback page and the
 * bulletins. Clicks go through Headless, and their effect is read from the addresses the window
 * was asked to open, from the recording browser's pages or from the views. Tests that depend on
 * stored files start the application again with StartLinked, as configuration and read marks have
 * to survive that.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using Wheelhouse.Maintenance;
using Wheelhouse.Workbench;

namespace App.Tests.Maintenance;

public class HelpTests : CareTest
{
    List<RecordingPage> WebPages => ((RecordingBrowser)App.Browser!).Pages;

    /// <summary>
    /// German stands for the languages without pages of their own and gets the English ones;
    /// Chinese and Japanese keep theirs.
    /// </summary>
    [Theory]
    [InlineData(ZylLanguageType.de, "en")]
    [InlineData(ZylLanguageType.zh, "zh")]
    [InlineData(ZylLanguageType.ja, "ja")]
    public void Without_a_host_each_card_opens_a_page_of_ours(ZylLanguageType language, string written)
    {
        Languages.SetCurrentLanguageType(language);
        Headless.Choose("Top/Icons/Support", "Item1", "Item2", "Item3", "Item4", "Item5");
        Assert.Equal(HelpPages.Addresses(Folder), Window.Opened);
        string[] pages = [.. Window.Opened.Select(static address => File.ReadAllText(address.LocalPath))];
        Assert.All(pages, page => Assert.Contains($"<html lang=\"{written}\">", page));
        // Split yields one piece more than there are matches, so 39 pieces mean 38 drawings. The
        // third and fourth cards have them, the others none.
        Assert.Equal([0, 0, 38, 38, 0], pages.Select(static page => page.Split("<svg").Length - 1));
    }

    [Fact]
    public void A_configured_host_gets_the_card_in_english_where_it_has_no_other_language()
    {
        // The file is rewritten while the application is stopped, so that the next start reads the
        // new host. Parsing it first keeps the other settings.
        App.Stop();
        var configuration = Newtonsoft.Json.Linq.JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        configuration["Hosts"] = new Newtonsoft.Json.Linq.JObject { ["chat"] = "chat.school.example" };
        File.WriteAllText(PathOf("configuration.json"), $"{configuration}");
        StartLinked();
        Languages.SetCurrentLanguageType(ZylLanguageType.fr);
        Headless.Choose("Top/Icons/Support", "Item5");
        Assert.Equal([new("https://chat.school.example/en")], Window.Opened);
    }

    /// <summary>
    /// Both messages close the feedback page, but an expired login also leaves the support view and
    /// signs the user out; one flag therefore serves for both expectations.
    /// </summary>
    [Theory]
    [InlineData(VirtualControlEvent.GoHome, true)]
    [InlineData(VirtualControlEvent.loginExpired, false)]
    public void The_feedback_page_ends_with_its_view(VirtualControlEvent message, bool staysSignedIn)
    {
        Headless.Choose("Top/Icons/Support", "Item6");
        Assert.EndsWith("#/Feedback", Assert.Single(WebPages).Address);
        Headless.InFrame(() => EventMachine.SendEvent(message));
        Headless.Seconds(2);
        Assert.Empty(WebPages);
        Assert.Equal((false, staysSignedIn, staysSignedIn),
            (IsViewOpen(ModuleType.MT_FeedBack), IsViewOpen(ModuleType.MT_Support), AccountManager.Instance.isLogin));
    }

    [Fact]
    public void A_bulletin_that_was_opened_loses_its_dot_for_good()
    {
        Headless.Choose("Top/Icons/Setting", "bulletinButton");
        Assert.Equal((true, false), (Shows("Cell0/ReadMark"), Shows("ViewBulletin/RightBar")));
        Headless.Tap(Key.Return);
        Assert.Equal(Headless.Text("Cell0/Panel/Title"), Headless.Text("RightBar/Viewport/Content/Title"));
        // Only a new start shows that the read mark was stored and not just hidden in the open
        // view.
        StartLinked();
        Headless.Choose("Top/Icons/Setting", "bulletinButton");
        Assert.False(Shows("Cell0/ReadMark"));
    }
}
