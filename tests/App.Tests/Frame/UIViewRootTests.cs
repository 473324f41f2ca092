/*
 * Opens and closes views through CommonEvents and raw events, then checks the children of
 * UIViewRoot and the log. The constructor starts the screens, gives two views a bare template and
 * empties the log, so each test sees only its own entries.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class UIViewRootTests : FrameTest
{
    public UIViewRootTests()
    {
        Start(Wired.Screens);
        foreach (string name in new[] { "ViewLogo", "ViewAccount" }) Scene.Templates.Load("<Image />", $"{name}.xml");
        Log.Clear();
    }

    /// <summary>
    /// Direct children only, the topmost last; a view opened below another node is not among them.
    /// </summary>
    static string Views => string.Join(' ', UIViewRoot.Instance!.Node.Children.Select(view => view.Name));

    [Fact]
    public void Views_open_on_top_and_are_gone_as_soon_as_they_close()
    {
        CommonEvents.OpenView(ModuleType.MT_Logo);
        EventMachine.SendEvent(CommonEventID.Event_UIView_Open, ModuleType.MT_Account);   // the parent may be left out
        var first = Headless.Find("ViewLogo");
        EventMachine.SendEvent(CommonEventID.Event_UIView_Close, ModuleType.MT_Logo);
        // No frame has run since the event, so closing must destroy the node at once rather than
        // at the end of a frame.
        Assert.True(first.Destroyed);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_Logo));
        CommonEvents.OpenView(ModuleType.MT_Logo);
        Assert.Equal("ViewAccount ViewLogo", Views);
        Assert.NotNull(Headless.Find("ViewLogo").Canvas);
    }

    [Fact]
    public void What_cannot_open_or_close_is_logged_and_changes_nothing()
    {
        ExpectErrors("UIViewOpen Exception", "UIViewClose Exception");
        CommonEvents.OpenView(ModuleType.MT_Logo);
        Log.Clear();
        CommonEvents.OpenView(ModuleType.MT_Logo);
        // MT_Logo becomes ViewLogo, and an undefined value is named by its digits alone: "9999"
        // without its first three characters gives the View9 in the log.
        CommonEvents.OpenView((ModuleType)9999);
        CommonEvents.CloseView(ModuleType.MT_Account);
        Assert.Equal(
        [
            "Error: UIViewOpen Exception : [ViewLogo] has Exist！",
            "Error: UIViewOpen Exception : [View9] has no template",
            "Error: UIViewClose Exception : [ViewAccount] dose not Exist!",
        ], Log);
        Assert.Equal("ViewLogo", Views);
    }

    [Fact]
    public void A_view_below_a_node_of_its_own_is_opened_and_closed_there()
    {
        CommonEvents.OpenView(ModuleType.MT_Account);
        var page = Headless.Find("ViewAccount");
        CommonEvents.OpenView(ModuleType.MT_Logo, page);
        Assert.Equal("ViewAccount", Views);
        // Without a parent the question concerns the root alone, so the answer is no although the
        // view is open below page. Closing it likewise needs the same parent.
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_Logo));
        CommonEvents.CloseView(ModuleType.MT_Logo, page);
        Assert.Empty(page.Children);
    }
}
